namespace Vantor.Drawing;

public enum CullMode { Back, Front, Off }

public enum BlendMode { Off, Alpha, Premultiplied, Add, Multiply }

/// <summary>Write tests and writes depth, Test only tests it.</summary>
public enum DepthMode { Write, Test, Off }

/// <summary>How a pass's triangles meet what is already drawn. A positive depth offset pushes them away from the viewer.</summary>
public readonly record struct RasterState(CullMode Cull, BlendMode Blend, DepthMode Depth, float DepthOffset = 0);

/// <summary>The order in which materials are drawn; any number between these will do.</summary>
public static class RenderQueue
{
    public const int Opaque = 2000;

    /// <summary>Opaque with holes, like leaves.</summary>
    public const int Cutout = 2450;

    /// <summary>From here on: after sea and sky, from far to near.</summary>
    public const int FirstTransparent = 2501;

    public const int Transparent = 3000;

    /// <summary>From here on: after smoke, fire and trails.</summary>
    public const int Overlay = 4000;
}
