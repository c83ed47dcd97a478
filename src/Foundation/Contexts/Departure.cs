namespace Zeph.Contexts;

/// <summary>How a ship sets out when nobody is at the keys, as for a picture.</summary>
/// <param name="Ahead">Its telegraph stands at full ahead.</param>
/// <param name="Look">Degrees to starboard of the bow at which the camera looks; null for the usual.</param>
public readonly record struct Departure(bool Ahead, float? Look);
