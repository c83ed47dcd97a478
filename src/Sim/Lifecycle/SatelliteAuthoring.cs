namespace Zeph.Lifecycle;

/// <summary>Makes a pawn an escort; its zone is written when it is spawned.</summary>
public class BaseSatellitesAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.AddControl(collisionDelay: 0);
        baker.Add<SatelliteTag>();
        baker.Add<SatelliteSourceData>();
        baker.Add<SatelliteZoneData>();
        baker.Add<OutlineTag>();
        baker.AddBuffer<IgnoreCollisionData>();
        baker.Add<NeedInitialize>();
    }
}

/// <summary>An escort that is a boat.</summary>
public sealed class ShipSatellitesAuthoring : BaseSatellitesAuthoring
{
    public bool DefaultBuoyancy = true;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.AddVessel(DefaultBuoyancy);
    }
}

/// <summary>The entity that gathers a player's escorts.</summary>
public sealed class SatelliteSquadronAuthoring : Authoring
{
    public override void Bake(Baker baker)
    {
        baker.Add<SquadronTag>();
        baker.Add<SatelliteGroupTag>();
        baker.Add<GameEntityId>();
        baker.Add<OwnerData>();
    }
}
