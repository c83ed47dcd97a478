namespace Quill.Rendering.Previews;

/// <summary>How the pictures of items are rendered. Light is linear; directions are the camera's, with z away from it.</summary>
[ContentKind]
public sealed class PreviewConfig : DataAsset
{
    /// <summary>Raise this when models or lights have changed: the pictures that players have on disk are then rendered again.</summary>
    public int Version { get; init; } = 1;

    /// <summary>Renders every picture again in each run.</summary>
    public bool DebugPreviewRender { get; init; }

    /// <summary>The most pixels of a picture, whose proportions follow those of its subject.</summary>
    public int TextureWidth { get; init; } = 256;

    public int TextureHeight { get; init; } = 256;

    /// <summary>Vertical, in degrees, for a ball that would just fill the view.</summary>
    public float FieldOfView { get; init; } = 20;

    public float Exposure { get; init; } = 1;
    public Vector3 TowardsKeyLight { get; init; } = Vector3.UnitY;
    public Vector3 KeyLight { get; init; } = Vector3.One;
    public Vector3 CeilingLight { get; init; }
    public Vector3 FloorLight { get; init; }

    /// <summary>The glow around a thing, and how many pixels are kept free for it.</summary>
    public Color OutlineColor { get; init; }

    public int OutlineReach { get; init; }
}
