namespace Zeph.Physics;

/// <summary>Marks the entity that holds the map's border.</summary>
public struct MapBoundsData : IComponent;

/// <summary>One corner (x, z) of the border polygon, in order.</summary>
public struct MapBoundsElement : IBufferElement
{
    public Vector2 Bound;
}

/// <summary>What a place in the menu scene is kept for.</summary>
public enum SpawnPointType
{
    Shop,
    Owned,
    FirstShip,
}

/// <summary>A place for a ship in the menu scene, and its index in its row.</summary>
public struct SpawnPointData : IComponent
{
    public SpawnPointType PointType;
    public int Index;
}

/// <summary>A wall that the first lesson steers the player along.</summary>
public struct CollisionWallTag : IComponent;
