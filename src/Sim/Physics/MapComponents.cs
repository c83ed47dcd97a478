namespace Zeph.Physics;

/// <summary>Marks the entity that holds the map's border.</summary>
public struct MapBoundsData : IComponent;

/// <summary>One corner (x, z) of the border polygon, in order.</summary>
public struct MapBoundsElement : IBufferElement
{
    public Vector2 Bound;
}

/// <summary>A wall that the first lesson steers the player along.</summary>
public struct CollisionWallTag : IComponent;
