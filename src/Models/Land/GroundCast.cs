namespace Zeph.Models.Land;

/// <summary>What a ray can hit. A cleared place belongs to a harbour or a landing zone.</summary>
[Flags]
public enum GroundLayers { None, Ground = 1, Ocean = 2, Cleared = 4 }

public readonly record struct GroundHit(Vector3 Point, Vector3 Normal, GroundLayers Layer);

/// <summary>The first hit on these layers between two points of the map; null if there is none.</summary>
public delegate GroundHit? GroundCast(Vector3 from, Vector3 to, GroundLayers layers);
