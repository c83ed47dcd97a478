namespace Zeph.Air;

/// <summary>A socket item that launches pawns.</summary>
public class BasePawnSocketAuthoring : BaseSocketItemAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<PawnLauncher>();
        baker.Add<LaunchedPawnTag>();
        baker.AddBuffer<LaunchedVehicleData>();
        baker.Add<AmmunitionData>();
        baker.Add<WeaponMagasinData>();
        baker.Add<RechargingData>();
        baker.Add<ShootDelayData>();
        baker.Add<FocusingData>();
        baker.Add(new WeaponCameraData { FovMult = 1 });
    }
}

/// <summary>A launcher of landing vehicles.</summary>
public class BaseLandingSocketAuthoring : BasePawnSocketAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<LandingLauncher>();
    }
}

/// <summary>The launcher by which a helicopter sets a vehicle down.</summary>
public sealed class HelicopterLandingSocketAuthoring : BaseLandingSocketAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<HelicopterLandingTag>();
        baker.Add<NetworkHelicopterLandingInput>();
        baker.Add<NetworkHelicopterLandingOutput>();
    }
}

/// <summary>The launcher by which vehicles drive off a ship.</summary>
public sealed class StraightLandingSocketAuthoring : BaseLandingSocketAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<StraightLandingTag>();
    }
}

/// <summary>Marks the launcher of pawns that carry a landing party.</summary>
public sealed class LandingMotherShipPawnLauncherAuthoring : ComponentAuthoring<LandingMotherShipPawnLauncher>;

/// <summary>A group of launchers for aircraft.</summary>
public class VehicleGroupAuthoring : BaseSocketGroupAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<VehicleSocketGroup>();
    }
}

/// <summary>A group of launchers for landing vehicles.</summary>
public sealed class LandingSocketGroupAuthoring : VehicleGroupAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<TargetData>();
    }
}

/// <summary>The entity that gathers aircraft which were launched together.</summary>
public sealed class SquadronAuthoring : Authoring
{
    /// <summary>The places of the formation, the leader's first.</summary>
    public List<SceneObject> Positions = [];

    public override void Bake(Baker baker)
    {
        baker.Add<FlySquadronTag>();
        baker.Add<SquadronTag>();
        baker.Add<SightData>();
        baker.Add<GameEntityId>();
        baker.Add<OwnerData>();
        baker.AddBuffer<LaunchedAirbombElement>();
        baker.AddBuffer(Positions.Select(place => new SquadronFormationElement { Entity = baker.EntityOf(place) }));
    }
}
