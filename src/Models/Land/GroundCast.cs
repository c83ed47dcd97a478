namespace Zeph.Models.Land;

/// <summary>What a ray from above may meet. A cleared place belongs to a harbour or a landing zone.</summary>
[Flags]
public enum GroundLayers { None, Ground = 1, Ocean = 2, Cleared = 4 }

public readonly record struct GroundHit(Vector3 Point, Vector3 Normal, GroundLayers Layer);

/// <summary>The first thing of these layers between two points of the map; null when the way is free.</summary>
public delegate GroundHit? GroundCast(Vector3 from, Vector3 to, GroundLayers layers);
