namespace Zeph.Air;

public struct LandingZoneData : IComponent
{
    public int LandingZoneId;
    public float HelicopterActivationDistance;
}

/// <summary>The zone that a landing launcher's group is aimed at.</summary>
public struct ActiveLandingZoneData : IComponent
{
    public const int NoZone = -1;

    public int ActiveZoneId;
    public Entity ActiveZoneEntity;
}

public struct LandingPointElement : IBufferElement
{
    public Entity Entity;
}

/// <summary>A landing point and who holds it.</summary>
public struct LandingPointData : IComponent
{
    public int LandingPointId;
    public int LandingZoneId;
    public uint SquadronId;
    public byte TeamId;
    public string Name;
}

/// <summary>One track that leads to the point.</summary>
public struct LandingPointTrack : IBufferElement
{
    public Entity Track;
}

/// <summary>One step of a track on the ground; the rotation is the one that a vehicle ends with.</summary>
public struct LandingPointTrackStep : IBufferElement
{
    public Vector3 Position;
    public Vector3 Normal;
    public Quaternion Rotation;
}

/// <summary>Where a helicopter sets its load down for this track.</summary>
public struct HelicopterLandingPointData : IComponent
{
    public Vector3 Position;
    public Quaternion Rotation;
}

/// <summary>A vehicle that has landed at the point.</summary>
public struct LandedVehicleElement : IBufferElement
{
    public Entity Entity;
}

/// <summary>A helicopter's order to land a group.</summary>
[LocalOnly]
public struct LandingTaskData : IComponent
{
    public byte LandingZoneId;
    public byte LandingPointId;
    public uint LandingSquadron;
    public Entity LandingPointEntity;
}

/// <summary>The point at which the vehicles of a straight landing appear.</summary>
public struct StraightLandingZoneData : IComponent
{
    public Entity SpawnPoint;
}

/// <summary>A helicopter within this radius raises dust.</summary>
public struct DustData : IComponent
{
    public float DetectionRadius;
}

/// <summary>The dust is flying.</summary>
public struct DustActiveTag : IComponent, IEnableable;

/// <summary>A launcher that lands its vehicles by helicopter.</summary>
public struct HelicopterLandingTag : IComponent;

/// <summary>A launcher that drives its vehicles ashore.</summary>
public struct StraightLandingTag : IComponent;

/// <summary>A pawn that can land vehicles, so landing zones are marked for it.</summary>
public struct LandingSourcePawn : IComponent;

/// <summary>The room has confirmed the landing.</summary>
public struct ApplyLandingLaunch : IComponent;

/// <summary>The room has refused the landing.</summary>
public struct AbortLandingLaunch : IComponent;
