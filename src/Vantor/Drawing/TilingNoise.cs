using System.Runtime.CompilerServices;

namespace Vantor.Drawing;

/// <summary>
/// Noise that repeats after one unit along every axis, for textures. Its loops run only once, so they are compiled with full optimisation
/// from the start.
/// </summary>
sealed class TilingNoise
{
    readonly int _Cells;
    readonly bool _IsFlat;
    readonly Vector3[] _Random;

    /// <param name="cells">Along one unit.</param>
    /// <param name="flat">For pictures: z is always 0.</param>
    public TilingNoise(int cells, int seed, bool flat = false)
    {
        _Cells = cells;
        _IsFlat = flat;
        _Random = new Vector3[cells * cells * (flat ? 1 : cells)];
        var random = new SeededRandom(seed);
        foreach (ref var value in _Random.AsSpan())
            value = new Vector3(random.NextFloat(), random.NextFloat(), flat ? 0 : random.NextFloat());
    }

    /// <summary>Layers of gradient noise, each twice as fine as the one before.</summary>
    public static TilingNoise[] Layers(int cells, int count, int seed, bool flat = false) =>
        [.. Enumerable.Range(0, count).Select(i => new TilingNoise(cells << i, seed + i, flat))];

    /// <summary>The layers summed with halving weights; about -0.5 to 0.5.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Fractal(TilingNoise[] layers, Vector3 point)
    {
        float sum = 0, weight = 0.5f;
        foreach (var layer in layers)
        {
            sum += weight * layer.Gradient(point);
            weight /= 2;
        }

        return sum;
    }

    /// <summary>Smooth hills and hollows, about -1 to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Gradient(Vector3 point)
    {
        var inside = Locate(point, out int x, out int y, out int z);
        var fade = inside * inside * inside * (inside * (inside * 6 - new Vector3(15)) + new Vector3(10));
        float sum = 0;
        for (int corner = 0; corner < (_IsFlat ? 4 : 8); corner++)
        {
            int i = corner & 1, j = corner >> 1 & 1, k = corner >> 2;
            var step = new Vector3(i, j, k);
            var weight = Vector3.Lerp(Vector3.One - fade, fade, step);
            sum += weight.X * weight.Y * weight.Z * Vector3.Dot(At(x + i, y + j, z + k) - new Vector3(0.5f), inside - step);
        }

        return sum * 2.8f;
    }

    /// <summary>The distance, in cells and at most 1, to the nearest of one point in each cell.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Cellular(Vector3 point)
    {
        var inside = Locate(point, out int x, out int y, out int z);
        float nearest = 1;
        int layers = _IsFlat ? 0 : 1;
        for (int k = -layers; k <= layers; k++)
        for (int j = -1; j <= 1; j++)
        for (int i = -1; i <= 1; i++)
            nearest = float.MinNative(nearest, (new Vector3(i, j, k) + At(x + i, y + j, z + k) - inside).LengthSquared());
        return MathF.Sqrt(nearest);
    }

    /// <summary>
    /// Hewn blocks, about one to a cell, for flat pictures: how far the rock stands out, and how near the next block is. Each has a flat
    /// top and slopes that fall to all sides, and whichever is highest is seen, so that no face ends in a step.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public (float Height, float ToEdge) Blocks(Vector3 point)
    {
        const float Top = 0.2f, Fall = 1.3f;
        var inside = Locate(point, out int x, out int y, out _);
        float highest = -9, second = -9;
        for (int j = -1; j <= 1; j++)
        for (int i = -1; i <= 1; i++)
        {
            var own = At(x + i, y + j, 0);
            var way = new Vector3(i, j, 0) + own - inside;
            float turn = own.X * 37 % 1 - 0.5f, tilt = own.Y * 53 % 1 - 0.5f, stand = (own.X + own.Y) * 71 % 1 - 0.5f;
            float across = MathF.Abs(way.X + turn * way.Y), along = MathF.Abs(way.Y - turn * way.X);
            float height = 0.5f * stand + 0.5f * tilt * (way.X + way.Y) - Fall * float.MaxNative(Top, float.MaxNative(across, along));
            second = float.MaxNative(second, float.MinNative(highest, height));
            highest = float.MaxNative(highest, height);
        }

        return (highest + 0.5f, highest - second);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector3 Locate(Vector3 point, out int x, out int y, out int z)
    {
        var scaled = (point - new Vector3(MathF.Floor(point.X), MathF.Floor(point.Y), MathF.Floor(point.Z))) * _Cells;
        x = (int)scaled.X;
        y = (int)scaled.Y;
        z = (int)scaled.Z;
        return scaled - new Vector3(x, y, z);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    Vector3 At(int x, int y, int z) => _Random[(Wrap(z) * _Cells + Wrap(y)) * _Cells + Wrap(x)];

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    int Wrap(int cell)
    {
        if (cell < 0)
            return cell + _Cells;
        return cell >= _Cells ? cell - _Cells : cell;
    }
}
