namespace Zeph.Air;

/// <summary>A landing zone of a map, with all landing points below it.</summary>
public sealed class LandingZoneAuthoring : Authoring
{
    public int Index;
    public float HelicopterActivationDistance = 50;

    public override void Bake(Baker baker)
    {
        baker.Add(new LandingZoneData { LandingZoneId = Index, HelicopterActivationDistance = HelicopterActivationDistance });
        baker.AddBuffer(Object.FindAll<LandingPointAuthoring>(Scope.Descendants)
            .Select(point => new LandingPointElement { Entity = baker.EntityOf(point) }));
        baker.Add(new TeamData { TeamID = TeamData.NoTeam });
        baker.Add<TransformViewData>();
    }
}

/// <summary>A landing point of the zone above it, with all tracks below it.</summary>
public sealed class LandingPointAuthoring : Authoring
{
    public int Index;
    public string Name = "";

    public override void Bake(Baker baker)
    {
        var zone = Object.Find<LandingZoneAuthoring>(Scope.Ancestors) ?? throw new PlainException("A landing point needs a zone above it.");
        baker.Add(new LandingPointData { LandingPointId = Index, LandingZoneId = zone.Index, TeamId = TeamData.NoTeam, Name = Name });
        baker.Add(new OwnerData { Entity = baker.EntityOf(zone) });
        baker.AddBuffer(Object.FindAll<LandingPointTrackAuthoring>(Scope.Descendants)
            .Select(track => new LandingPointTrack { Track = baker.EntityOf(track) }));
        baker.AddBuffer<LandedVehicleElement>();
        baker.Add<TransformViewData>();
    }
}

/// <summary>The side of a zone that can be reached from the sea.</summary>
public sealed class StraightLandingZoneAuthoring : Authoring
{
    public required SceneObject LandingZone;
    public required SceneObject SpawnPoint;

    public override void Bake(Baker baker)
    {
        baker.Add(new StraightLandingZoneData { SpawnPoint = baker.EntityOf(SpawnPoint) });
        baker.Add(new OwnerData { Entity = baker.EntityOf(LandingZone) });
        baker.Add<TransformViewData>();
    }
}

/// <summary>A place at which helicopters raise dust.</summary>
public sealed class DustZoneAuthoring : Authoring
{
    public float DetectionRadius = 4;

    public override void Bake(Baker baker)
    {
        baker.Add(new DustData { DetectionRadius = DetectionRadius });
        baker.Add<DustActiveTag>();
        baker.Add<TransformViewData>();
    }
}
