namespace Vantor;

/// <summary>Noise that is the same on every machine.</summary>
public static class Noise
{
    const float Diagonal = 0.70710678f;

    static readonly Vector2[] _Slopes =
        [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(Diagonal), new(-Diagonal), new(Diagonal, -Diagonal), new(-Diagonal, Diagonal)];

    /// <summary>A number from 0 to below 1 for each cell of a grid.</summary>
    public static float Hash(int x, int y, int seed = 0) => (Bits(x, y, seed) >> 40) / (float)(1 << 24);

    /// <summary>Smooth hills from 0 to 1, about one to a unit; 0.5 at whole coordinates.</summary>
    public static float Perlin(float x, float y, int seed = 0)
    {
        int cellX = Maths.FloorToInt(x), cellY = Maths.FloorToInt(y);
        var inside = new Vector2(x - cellX, y - cellY);
        float near = Blend(Corner(0, 0), Corner(1, 0), inside.X);
        float far = Blend(Corner(0, 1), Corner(1, 1), inside.X);
        return Maths.Clamp01(0.5f + Blend(near, far, inside.Y) * Diagonal);

        float Corner(int dx, int dy) => Vector2.Dot(_Slopes[Bits(cellX + dx, cellY + dy, seed) & 7], inside - new Vector2(dx, dy));
        static float Blend(float from, float to, float t) => from + (to - from) * (t * t * t * (t * (t * 6 - 15) + 10));
    }

    /// <summary>Layers of <see cref="Perlin"/>, each twice as fine and half as high as the one before; 0 to 1.</summary>
    public static float Fractal(float x, float y, int layers, int seed = 0)
    {
        float sum = 0, total = 0, weight = 1;
        for (int layer = 0; layer < layers; layer++, weight /= 2)
        {
            sum += weight * Perlin(x / weight, y / weight, seed + layer);
            total += weight;
        }

        return sum / total;
    }

    static ulong Bits(int x, int y, int seed) =>
        SeededRandom.Mix(((ulong)(uint)x << 32 | (uint)y) + unchecked((ulong)seed + 1) * 0xD1B54A32D192ED03);
}
