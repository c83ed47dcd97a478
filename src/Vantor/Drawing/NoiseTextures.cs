using System.Threading.Tasks;

namespace Vantor.Drawing;

/// <summary>The textures that sea, sky, smoke and paint are made from. Each is computed once, when first asked for.</summary>
public static class NoiseTextures
{
    static readonly Lazy<Texture> _Surface = new(MakeSurface), _Ripples = new(MakeRipples);
    static readonly Lazy<Texture> _Puffs = new(MakePuffs), _Clouds = new(MakeClouds), _Stone = new(MakeStone);

    /// <summary>Red: soft clouds, green: fine grain, blue: streaks along v, opacity: ridges. Shaders read it as "_SurfaceNoise".</summary>
    public static Texture Surface => _Surface.Value;

    /// <summary>Red and green: slopes of many small waves, blue: the lace of foam.</summary>
    internal static Texture Ripples => _Ripples.Value;

    /// <summary>Four puffs of smoke. Red and green: a bent normal, blue: detail, opacity: density.</summary>
    internal static Texture Puffs => _Puffs.Value;

    /// <summary>Broken rock. Red and green: slopes, blue: lightness, opacity: 0 in the cracks.</summary>
    public static Texture Stone => _Stone.Value;

    /// <summary>A block (3D). Red: billows, green: detail that frays their edges.</summary>
    internal static Texture Clouds => _Clouds.Value;

    /// <summary>Starts on all of them on worker threads, so that they are ready by the time a window has opened.</summary>
    public static void Prepare()
    {
        foreach (var texture in (Lazy<Texture>[])[_Clouds, _Ripples, _Surface, _Stone, _Puffs])
            if (!texture.IsValueCreated)
                new Thread(() => _ = texture.Value) { IsBackground = true, Name = "Noise" }.Start();
    }

    static Texture MakeSurface()
    {
        TilingNoise[] soft = TilingNoise.Layers(4, 6, 1, true), grain = TilingNoise.Layers(32, 3, 21, true);
        TilingNoise[] lines = TilingNoise.Layers(48, 3, 31, true), ridges = TilingNoise.Layers(5, 5, 41, true);
        return Picture("Surface noise", 256, TextureWrap.Repeat, (_, point) => new Color(
            0.5f + 0.9f * TilingNoise.Fractal(soft, point),
            0.5f + 0.9f * TilingNoise.Fractal(grain, point),
            0.5f + 0.95f * Streak(point),
            1 - 1.9f * MathF.Abs(TilingNoise.Fractal(ridges, point))));

        // A slice of the fine noise, 3 of its 48 cells high, faded into itself so that it repeats along v.
        float Streak(Vector3 point)
        {
            float share = point.Y, length = 3f / 48;
            float here = TilingNoise.Fractal(lines, point with { Y = point.Y * length });
            float before = TilingNoise.Fractal(lines, point with { Y = (point.Y - 1) * length });
            return float.Lerp(here, before, share) / MathF.Sqrt(share * share + (1 - share) * (1 - share));
        }
    }

    static Texture MakeRipples()
    {
        const int Size = 512;
        var slopes = RippleSlopes(Size);
        float spread = MathF.Sqrt(slopes.Sum(slope => slope.LengthSquared()) / (2 * slopes.Length));
        var lace = FoamLace(Size);
        return Picture("Ripples", Size, TextureWrap.Repeat, (index, _) =>
            new Color(0.5f + slopes[index].X / spread / 7, 0.5f + slopes[index].Y / spread / 7, lace[index]));
    }

    /// <summary>Sine waves of whole frequencies, so that they tile and can share one table of cosines.</summary>
    static Vector2[] RippleSlopes(int size)
    {
        var cosines = Enumerable.Range(0, size).Select(i => MathF.Cos(MathF.Tau * i / size)).ToArray();
        var random = new SeededRandom(5);
        var waves = new (int X, int Y, int Phase, Vector2 Slope)[160];
        foreach (ref var wave in waves.AsSpan())
        {
            float frequency = 2.5f * MathF.Pow(18, random.NextFloat()), angle = (random.NextFloat() + random.NextFloat() - 1) * 1.9f;
            var steps = Vector2.Round(new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * frequency);
            wave = ((int)steps.X, (int)steps.Y, random.Range(0, size), steps / MathF.Pow(steps.Length(), 1.15f));
        }

        var slopes = new Vector2[size * size];
        Parallel.For(0, size, y =>
        {
            var row = slopes.AsSpan(y * size, size);
            foreach (var wave in waves)
            {
                int phase = wave.Y * y + wave.Phase;
                foreach (ref var slope in row)
                {
                    slope += wave.Slope * cosines[phase & size - 1];
                    phase += wave.X;
                }
            }
        });
        return slopes;
    }

    /// <summary>The pattern of foam. Its values are spread evenly, so that a threshold f covers exactly the share f of the water.</summary>
    static float[] FoamLace(int size)
    {
        const int Bins = 4096;
        TilingNoise large = new(9, 3, true), medium = new(23, 4, true), small = new(61, 5, true);
        TilingNoise[] warpX = TilingNoise.Layers(6, 3, 70, true), warpY = TilingNoise.Layers(6, 3, 80, true);
        var lace = new float[size * size];
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++)
            {
                var point = new Vector3(x, y, 0) / size;
                var warp = new Vector3(TilingNoise.Fractal(warpX, point), TilingNoise.Fractal(warpY, point), 0) * 0.06f;
                lace[y * size + x] = 0.5f * large.Cellular(point + warp) + 0.33f * medium.Cellular(point + warp)
                    + 0.17f * small.Cellular(point);
            }
        });

        var atMost = new int[Bins + 1];
        foreach (float value in lace)
            atMost[(int)(value * Bins)]++;
        for (int bin = 1; bin <= Bins; bin++)
            atMost[bin] += atMost[bin - 1];
        return Array.ConvertAll(lace, value => (float)atMost[(int)(value * Bins)] / lace.Length);
    }

    static Texture MakeStone()
    {
        const int Size = 512;
        TilingNoise large = new(6, 401, true), medium = new(15, 402, true), small = new(37, 403, true);
        TilingNoise[] warpX = TilingNoise.Layers(8, 3, 410, true), warpY = TilingNoise.Layers(8, 3, 420, true);
        var grain = TilingNoise.Layers(20, 4, 430, true);
        var stone = new (float Height, float Light, float Crack)[Size * Size];
        Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
            {
                var point = new Vector3(x, y, 0) / Size;
                point += new Vector3(TilingNoise.Fractal(warpX, point), TilingNoise.Fractal(warpY, point), 0) * 0.013f;
                var (broad, broadEdge) = large.Blocks(point);
                var (middle, middleEdge) = medium.Blocks(point);
                var (fine, _) = small.Blocks(point);
                float rough = TilingNoise.Fractal(grain, point);
                float height = broad + 0.45f * middle + 0.2f * fine + 0.22f * rough;

                // Only some blocks have cracks around them: a crack around each would look like a net.
                float apart = Maths.SmoothStep(-0.05f, 0.15f, TilingNoise.Fractal(warpX, new Vector3(point.Y, point.X, 0)));
                float crack = MathF.Min(Maths.SmoothStep(0, 0.1f, broadEdge), 0.3f + 0.7f * Maths.SmoothStep(0, 0.16f, middleEdge));
                float light = 0.5f + 0.25f * broad + 0.25f * middle + 0.2f * fine + 0.4f * rough;
                stone[y * Size + x] = (height, light, float.Lerp(1, crack, apart));
            }
        });
        return Picture("Stone", Size, TextureWrap.Repeat, (index, _) =>
        {
            const float Steepness = 7;
            int x = index % Size, row = index - x;
            float across = stone[row + (x + 1) % Size].Height - stone[row + (x + Size - 1) % Size].Height;
            float up = stone[(index + Size) % stone.Length].Height - stone[(index + stone.Length - Size) % stone.Length].Height;
            return new Color(0.5f + across * Steepness, 0.5f + up * Steepness, stone[index].Light, stone[index].Crack);
        });
    }

    /// <summary>
    /// Each puff is a cluster of billows around three centres, so that its outline is ragged and the billows do not line up like balls.
    /// </summary>
    static Texture MakePuffs()
    {
        const int Size = 512;
        const float MaxLean = 0.95f;
        TilingNoise[] wisps = TilingNoise.Layers(8, 4, 200, true), drift = TilingNoise.Layers(8, 3, 220, true);
        TilingNoise large = new(9, 210, true), small = new(23, 211, true);
        var density = new float[Size * Size];
        var relief = new float[Size * Size];
        Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
            {
                var point = new Vector3(x + 0.5f, y + 0.5f, 0) / Size;
                float wisp = TilingNoise.Fractal(wisps, point);
                var drifted = point + new Vector3(wisp, TilingNoise.Fractal(drift, point), 0) * 0.05f;
                float toBillow = large.Cellular(drifted), toBulge = small.Cellular(drifted);
                var fromMiddle = new Vector2(Maths.Repeat(point.X, 0.5f), Maths.Repeat(point.Y, 0.5f)) * 4 - Vector2.One;
                float inside = Inside(fromMiddle, (y * 2 / Size) * 2 + x * 2 / Size);
                float shape = inside + 0.85f * (0.54f - 0.65f * toBillow - 0.35f * toBulge) + 0.5f * wisp;
                density[y * Size + x] = Maths.SmoothStep(0, 0.7f, shape) * Maths.Clamp01((1 - fromMiddle.Length()) * 5);
                relief[y * Size + x] = 1 - 0.75f * toBillow - 0.25f * toBulge + 0.25f * wisp + 0.5f * inside;
            }
        });
        return Picture("Puffs", Size, TextureWrap.Clamp, (index, _) =>
        {
            const int Step = 5;
            int x = index % Size, row = index - x, y = index / Size;
            float across = relief[row + Math.Min(x + Step, Size - 1)] - relief[row + Math.Max(x - Step, 0)];
            float up = relief[Math.Min(y + Step, Size - 1) * Size + x] - relief[Math.Max(y - Step, 0) * Size + x];
            var normal = new Vector2(across, up) * -1.7f;
            normal *= MaxLean / MathF.Max(MaxLean, normal.Length());
            return new Color(0.5f + normal.X / 2, 0.5f + normal.Y / 2, (relief[index] - 0.45f) * 1.1f, density[index]);
        });

        static float Inside(Vector2 place, int picture)
        {
            float most = -1;
            for (int i = 0; i < 3; i++)
            {
                var (sin, cos) = MathF.SinCos(picture * 1.3f + i * 2.2f);
                float reach = 0.58f + 0.16f * Noise.Hash(picture, i);
                most = MathF.Max(most, 0.75f * (1 - Vector2.Distance(place, new Vector2(cos, sin) * (0.8f - reach)) / reach));
            }

            return most;
        }
    }

    static Texture MakeClouds()
    {
        const int Size = 64;
        var hills = TilingNoise.Layers(4, 3, 300);
        TilingNoise large = new(4, 310), medium = new(8, 311), small = new(16, 312);
        var bytes = new byte[Size * Size * Size * 2];
        Parallel.For(0, Size * Size, row =>
        {
            for (int x = 0; x < Size; x++)
            {
                var point = new Vector3(x, row % Size, row / Size) / Size;
                float middle = medium.Cellular(point), fine = small.Cellular(point);
                float billows = 1 - 0.6f * large.Cellular(point) - 0.28f * middle - 0.12f * fine;
                float shape = 0.25f + 0.425f * TilingNoise.Fractal(hills, point) + 0.62f * billows;
                uint packed = new Color(shape, 1 - 0.6f * middle - 0.4f * fine, 0).Pack();
                BitConverter.TryWriteBytes(bytes.AsSpan((row * Size + x) * 2), (ushort)packed);
            }
        });
        return new Texture(Size, Size, TextureFormat.Rg8, bytes, Size) { Name = "Clouds", Wrap = TextureWrap.Repeat };
    }

    static Texture Picture(string name, int size, TextureWrap wrap, Func<int, Vector3, Color> pixel)
    {
        var pixels = new uint[size * size];
        Parallel.For(0, size, y =>
        {
            for (int x = 0; x < size; x++)
                pixels[y * size + x] = pixel(y * size + x, new Vector3(x + 0.5f, y + 0.5f, 0) / size).Pack();
        });
        return new Texture(size, size, pixels: Texture.Bytes(pixels)) { Name = name, Wrap = wrap, Filter = TextureFilter.Mipmaps };
    }
}
