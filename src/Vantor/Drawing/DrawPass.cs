namespace Vantor.Drawing;

/// <summary>The moments of a camera's frame at which passes run. Any number between them will do.</summary>
public static class PassEvent
{
    public const int Start = 0;
    public const int Shadows = 100;
    public const int BeforePrePasses = 150;
    public const int BeforeOpaques = 250;
    public const int Opaques = 275;
    public const int AfterOpaques = 300;
    public const int Sea = 350;
    public const int Sky = 400;
    public const int Transparents = 475;
    public const int AfterTransparents = 500;

    /// <summary>The last moment at which the picture holds light of unlimited brightness.</summary>
    public const int PostProcessing = 550;
    public const int Film = 575;
    public const int AfterPostProcessing = 600;

    /// <summary>The picture goes to the camera's own target, or to the window.</summary>
    public const int Output = 900;
    public const int End = 1000;
}

/// <summary>Pictures of the frame so far, which shaders read as "_CameraColor", "_CameraDepth" and so on.</summary>
[Flags]
public enum CameraReads
{
    Nothing = 0,
    Color = 1,
    Depth = 2,

    /// <summary>In world space, worked out from the depth.</summary>
    Normals = 4,

    /// <summary>How far the camera's own movement has carried each pixel since the last frame, in texture units.</summary>
    Motion = 8,
}

/// <summary>
/// A step of a camera's frame; it finds the camera's picture as its target. Passes of one event run in the order in which
/// they were added, those of all cameras before a camera's own.
/// </summary>
public sealed class DrawPass(string name, int passEvent, Action<CommandList, CameraView> draw)
{
    public string Name => name;
    public int Event => passEvent;
    public bool Enabled { get; set; } = true;

    /// <summary>Copied just before the pass runs, so that it can read them while it draws.</summary>
    public CameraReads Reads { get; set; }

    internal Action<CommandList, CameraView> Draw => draw;
}
