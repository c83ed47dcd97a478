namespace Vantor.Drawing.Outdoors;

/// <summary>Rain and snow in the air, motes and shafts of light under water: one block of each repeats around the camera.</summary>
sealed class Specks
{
    const int Count = 6000, ShaftCount = 260;
    const float RainSpeed = 9, SnowSpeed = 1.1f;

    static readonly Vector4[] _Seeds = MakeSeeds();

    Material Material => field ??= new Material("Outdoors/Specks");
    Material Shafts => field ??= new Material("Outdoors/Shafts");

    public void Draw(CommandList commands, CameraView view, Mood mood)
    {
        bool snows = mood.Snow > mood.Rain;
        float share = view.IsUnderWater ? 0.25f : Maths.Clamp01(Math.Max(mood.Rain, mood.Snow));
        if (share <= 0 || !view.Quality.Instancing || view.Camera.Background is not null)
            return;

        var (velocity, speck) = (view.IsUnderWater, snows) switch
        {
            (true, _) => (new Vector3(0.05f, 0.03f, 0.02f), new Vector3(0.008f, 0.008f, 0.5f)),
            (false, true) => (mood.Wind * 1.5f - Vectors.Up * SnowSpeed, new Vector3(0.014f, 0.014f, 0.85f)),
            (false, false) => (mood.Wind * 2 - Vectors.Up * RainSpeed, new Vector3(0.002f, 0.19f, 0.3f)),
        };
        Material.Set("_Velocity", velocity);
        Material.Set("_Speck", speck);
        commands.DrawInstanced<Vector4>(Meshes.Quad, Material, _Seeds.AsSpan(0, (int)(Count * share * view.Quality.EffectDensity)));
        if (view.IsUnderWater && view.Quality.FineSea)
            commands.DrawInstanced<Vector4>(Meshes.Quad, Shafts, _Seeds.AsSpan(0, ShaftCount));
    }

    static Vector4[] MakeSeeds()
    {
        var random = new SeededRandom(17);
        var seeds = new Vector4[Count];
        foreach (ref var seed in seeds.AsSpan())
            seed = new Vector4(random.NextFloat(), random.NextFloat(), random.NextFloat(), random.NextFloat());
        return seeds;
    }
}
