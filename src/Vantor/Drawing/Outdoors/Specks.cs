namespace Vantor.Drawing.Outdoors;

/// <summary>Rain in the air, motes and shafts of light under water: one block of each repeats around the camera.</summary>
sealed class Specks
{
    const int Count = 6000, ShaftCount = 260;
    const float RainSpeed = 9;

    static readonly Vector4[] _Seeds = MakeSeeds();

    Material Material => field ??= new Material("Outdoors/Specks");
    Material Shafts => field ??= new Material("Outdoors/Shafts");

    public void Draw(CommandList commands, CameraView view, Mood mood)
    {
        float share = view.IsUnderWater ? 0.25f : Maths.Clamp01(mood.Rain);
        if (share <= 0 || view.Camera.Background is not null)
            return;

        Material.Set("_Velocity", view.IsUnderWater ? new Vector3(0.05f, 0.03f, 0.02f) : mood.Wind * 2 - Vectors.Up * RainSpeed);
        Material.Set("_Speck", view.IsUnderWater ? new Vector3(0.008f, 0.008f, 0.5f) : new Vector3(0.002f, 0.19f, 0.3f));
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
