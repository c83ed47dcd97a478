using Quill.Protocol;

namespace Zeph.Lifecycle;

/// <summary>The pawn is an escort boat that keeps to a zone around another.</summary>
public struct SatelliteTag : IComponent;

/// <summary>The squadron entity of a player's escorts.</summary>
public struct SatelliteGroupTag : IComponent;

/// <summary>The pawn that an escort follows.</summary>
public struct SatelliteSourceData : IComponent
{
    public Entity DataSourceEntity;
}

/// <summary>The ring sector around the escorted pawn in which an escort stays.</summary>
public struct SatelliteZoneData : IComponent
{
    public float MinRadius;
    public float MaxRadius;
    public float MinAngleDeg;
    public float MaxAngleDeg;
    public float CurrentMinRadius;
    public float CurrentMaxRadius;
}

/// <summary>A place for an escort, as an offset from the ship.</summary>
public struct SatelliteRelativePositionElement : IBufferElement
{
    public Vector3 Offset;
}

/// <summary>A speed modification that a bot gave its pawn, kept so that it can be taken off again.</summary>
[LocalOnly]
public struct AIBuffElementData : IBufferElement
{
    public StatModificationId Id;
}
