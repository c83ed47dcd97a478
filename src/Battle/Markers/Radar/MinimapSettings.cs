using Zeph.Models.Land;

namespace Zeph.Markers.Radar;

/// <summary>In a battle's scene: the map that the radar shows.</summary>
public sealed class MinimapSettings : Component, ISceneSetting
{
    public required MapLayout Map { get; init; }
}
