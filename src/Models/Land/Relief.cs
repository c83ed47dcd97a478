namespace Zeph.Models.Land;

/// <summary>The shape of an island above its beaches.</summary>
public enum Landform
{
    /// <summary>Green hills with a few crags.</summary>
    Hills,

    /// <summary>A group of steep pillars with woods on top.</summary>
    Towers,

    /// <summary>Rolling downs that end in cliffs over the sea, with gaps for the beaches.</summary>
    Cliffs,

    /// <summary>Walls that rise from the water, and sharp peaks behind.</summary>
    Fjord,

    /// <summary>A furrowed cone with a crater.</summary>
    Volcano,

    /// <summary>One pillar of rock.</summary>
    Stack,
}

/// <summary>How high each landform stands above the beach, from 0 to about the island's height.</summary>
static class Relief
{
    /// <param name="offset">From the island's middle, in radii.</param>
    /// <param name="inland">From the beach, in radii.</param>
    public static float At(Landform form, Island island, Vector2 offset, float inland) => island.Height * form switch
    {
        Landform.Towers => Towers(island, offset, inland),
        Landform.Cliffs => Cliffs(island, offset, inland),
        Landform.Fjord => Fjord(island, offset, inland),
        Landform.Volcano => Volcano(island, offset, inland),
        Landform.Stack => MathF.Pow(Maths.SmoothStep(-0.1f, 0.5f, inland), 0.7f) * (0.85f + 0.4f * SignedNoise(offset * 2, 3, island.Seed)),
        _ => Hills(island, offset, inland),
    };

    public static float SignedNoise(Vector2 at, int layers, int seed) => (Noise.Fractal(at.X, at.Y, layers, seed) - 0.5f) * 1.6f;

    static float Hills(Island island, Vector2 offset, float inland) =>
        MathF.Pow(inland, 1.2f) * MathF.Min(1, inland * 5) * (0.42f + 0.9f * Crags(island, offset, 1.7f));

    /// <summary>Sharp ridges on some hills. A large island has more of them, not only larger ones.</summary>
    static float Crags(Island island, Vector2 offset, float grain)
    {
        var at = offset * 1.3f * MathF.Max(1, MathF.Sqrt(island.Radius / 50)) + NoiseOrigin(island);
        float ridge = 1 - 2.2f * MathF.Abs(SignedNoise(at * grain, 5, island.Seed + 9));
        return ridge * ridge * (0.5f + SignedNoise(at * grain * 1.35f, 4, island.Seed + 5));
    }

    static float Towers(Island island, Vector2 offset, float inland)
    {
        const float Spacing = 21;
        Vector2 at = offset * island.Radius / Spacing + NoiseOrigin(island), cell = new(MathF.Floor(at.X), MathF.Floor(at.Y));
        float ragged = 1 + 0.5f * SignedNoise(at * 2.2f, 3, island.Seed), highest = 0;
        for (int i = 0; i < 9; i++)
        {
            int x = (int)cell.X + i % 3 - 1, y = (int)cell.Y + i / 3 - 1;
            var middle = new Vector2(x + 0.2f + 0.6f * Noise.Hash(x, y, 1), y + 0.2f + 0.6f * Noise.Hash(x, y, 2));
            float away = Vector2.Distance(at, middle) * ragged / (0.3f + 0.28f * Noise.Hash(x, y, 3));
            if (away < 1)
                highest = MathF.Max(highest, MathF.Pow(1 - away * away * away, 0.6f) * (0.4f + 0.6f * Noise.Hash(x, y, 4)));
        }

        float ashore = Maths.SmoothStep(0, 0.06f, inland);
        return ashore * (0.07f * inland + highest * (0.55f + 0.6f * inland));
    }

    /// <summary>
    /// Neighbouring walls differ: where rain has worn the coast, the foot lies back behind a strip of scree, and a green ledge separates a
    /// lower wall from an upper one. The shoreline is the same everywhere.
    /// </summary>
    static float Cliffs(Island island, Vector2 offset, float inland)
    {
        const float Foot = 0.6f, Sheer = 3.2f, Cove = 5, Ledge = 22;
        var at = offset * island.Radius * 0.011f + NoiseOrigin(island);
        float wall = Maths.SmoothStep(0.1f, 0.16f, 0.3f + SignedNoise(at * 1.6f, 2, island.Seed + 21));
        float rolling = 0.52f + 0.5f * SignedNoise(at, 3, island.Seed + 5) + 0.5f * inland;
        float open = Maths.SmoothStep(0, 0.4f, inland), ashore = inland * island.Radius - Foot;
        if (wall <= 0 || ashore <= 0 || ashore > Cove + Ledge + 3 * Sheer)
            return rolling * float.Lerp(open, ashore <= 0 ? 0 : 1, wall);

        float worn = Maths.Clamp01(0.4f + 2.6f * SignedNoise(at * 3.4f, 3, island.Seed + 22));
        float inCove = ashore - Cove * Maths.Clamp01(0.5f + 1.5f * SignedNoise(at * 9, 2, island.Seed + 23)), ledge = Ledge * worn * worn;
        float lower = Maths.SmoothStep(0, Sheer, inCove), upper = Maths.SmoothStep(0, Sheer * (1 + 2 * worn), inCove - ledge);
        float lowerShare = 1 - 0.75f * worn + 0.2f * worn * Maths.Clamp01(inCove / (ledge + Sheer));
        return rolling * float.Lerp(open, float.Lerp(lower * lowerShare, lower, upper), wall);
    }

    static float Fjord(Island island, Vector2 offset, float inland)
    {
        float wall = Maths.SmoothStep(0, 9 / island.Radius, inland);
        float peaks = MathF.Pow(inland, 0.75f) * Crags(island, offset, 0.95f) * 1.5f;
        return wall * (0.24f + 0.12f * SignedNoise(offset * 4 + NoiseOrigin(island), 3, island.Seed)) + wall * peaks;
    }

    static float Volcano(Island island, Vector2 offset, float inland)
    {
        const float Rim = 0.88f;
        float depth = MathF.Abs(SignedNoise(offset.Normalized() * 5 + NoiseOrigin(island), 3, island.Seed));
        float furrows = depth * Maths.SmoothStep(Rim, 0.4f, inland);
        float cone = MathF.Pow(MathF.Min(inland, Rim), 2.1f) * (1 - 0.6f * furrows);
        return MathF.Min(1, inland * 6) * (cone - 1.6f * Maths.AtLeast(inland - Rim, 0)) * 1.6f;
    }

    /// <summary>An island's position in the noise, so that no two look alike.</summary>
    public static Vector2 NoiseOrigin(Island island) => new(60 + island.Seed * 3.7f, 60);
}
