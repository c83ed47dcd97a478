namespace Vantor.Drawing.Outdoors;

/// <summary>Gives the land of its object turquoise water and surf. The ground should be 3 m deep or more at the radius.</summary>
public sealed class Shallows : SeaFeature
{
    readonly ShaderValues _Values = new();
    bool _IsMeasured;

    /// <summary>Half the side of the square around the object in which the ground is sampled.</summary>
    public required float Radius { get; init; }

    /// <summary>The ground's height above the sea at the object's own x and z. It is sampled once, on a worker thread.</summary>
    public required Func<float, float, float> Height { get; init; }

    internal override Bounds Reach => Meshes.Plane.Bounds.Transformed(Square);

    Matrix4x4 Square => Matrix4x4.CreateScale(2 * Radius) * Transform.Matrix * Matrix4x4.CreateScale(1, 0, 1);

    protected override void OnCreated()
    {
        if (!App.HasScenery)
            return;
        var measuring = App.Workers.Run(Measure);
        measuring.Then(() =>
        {
            _Values.Set("_Ground", measuring.Result);
            _IsMeasured = true;
        });
    }

    internal void Draw(CommandList commands, Material material)
    {
        if (_IsMeasured)
            commands.DrawMesh(Meshes.Plane, Square, material, values: _Values);
    }

    Texture Measure()
    {
        int size = Math.Clamp((int)(Radius * 3), 64, 320);
        var heights = new float[size * size];
        for (int i = 0; i < heights.Length; i++)
            heights[i] = Height(Metres(i % size), Metres(i / size));
        return new Texture(size, size, TextureFormat.RHalf, Texture.Bytes(heights)) { Name = "Ground" };

        float Metres(int texel) => ((texel + 0.5f) / size * 2 - 1) * Radius;
    }
}
