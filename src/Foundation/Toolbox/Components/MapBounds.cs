namespace Zeph.Toolbox.Components;

/// <summary>The sizes of a map in metres, around its own position.</summary>
public sealed class MapBounds : Component, ISceneSetting
{
    /// <summary>Half the side of the square in which ships may sail.</summary>
    public required float GameBoundsSize { get; init; }

    /// <summary>Where grass and trees grow.</summary>
    public required float ArtworkBoundsSize { get; init; }

    public required float TerrainBoundsSize { get; init; }

    public Vector3 Center => Transform.Position;
}
