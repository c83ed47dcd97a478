namespace Vantor.Drawing;

/// <summary>What one frame asked of the graphics card.</summary>
/// <param name="FullScreenPasses">Counted by area: a pass over a quarter of the picture is 0.25.</param>
public record struct DrawCounters(int DrawCalls, long Triangles, float FullScreenPasses, long TextureBytes)
{
    /// <summary>What a battle may use at the highest graphics level.</summary>
    public static DrawCounters Budget { get; } = new(800, 2_000_000, 8, 512L << 20);

    public override readonly string ToString() =>
        $"{DrawCalls} draws, {Triangles / 1000}k triangles, {FullScreenPasses:0.0} full-screen passes, {TextureBytes >> 20} MB of textures";
}
