namespace Vantor.Drawing.Outdoors;

/// <summary>What a lens makes of the sun: a halo around it, and a line of flares through the middle of the picture.</summary>
sealed class Glare
{
    /// <summary>How many of the flares below form the halo.</summary>
    const int HaloParts = 2;

    /// <summary>Place on the line, size, strength and hollowness, as Glare.glsl reads them.</summary>
    static readonly Vector4[] _Flares =
    [
        new(0, 0.9f, 0.014f, 0), new(0, 0.22f, 0.045f, 0),
        new(0.32f, 0.05f, 0.004f, 1), new(0.62f, 0.1f, 0.0022f, 1), new(0.71f, 0.035f, 0.008f, 0), new(1.1f, 0.16f, 0.0016f, 1),
    ];

    Material Material => field ??= new Material("Outdoors/Glare");

    public void Draw(CommandList commands, CameraView view, bool halo, bool flares)
    {
        // The shader checks in the depth picture whether the sun is hidden; that picture exists only where the sea needs it.
        bool isSeen = view.Quality.ReadsDepth && !view.IsUnderWater && view.Camera is { Background: null, PostProcessing: true };
        if (isSeen && (halo || flares))
            commands.DrawInstanced<Vector4>(Meshes.Quad, Material, _Flares.AsSpan()[(halo ? 0 : HaloParts)..(flares ? _Flares.Length : HaloParts)]);
    }
}
