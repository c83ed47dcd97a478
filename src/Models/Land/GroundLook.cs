using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>The colours of a map's ground, linear, and what covers it; the shares run from 0 to 1.</summary>
public sealed record GroundLook
{
    public Vector3 Sand { get; init; } = new(0.34f, 0.285f, 0.19f);
    public Vector3 Grass { get; init; } = new(0.036f, 0.07f, 0.02f);
    public Vector3 DryGrass { get; init; } = new(0.105f, 0.12f, 0.042f);
    public Vector3 Rock { get; init; } = new(0.125f, 0.124f, 0.115f);

    /// <summary>How clearly the layers of the rock show.</summary>
    public float Strata { get; init; } = 0.35f;

    /// <summary>How much of the rock is grown over.</summary>
    public float Overgrown { get; init; }

    /// <summary>How much of the level ground is fields between hedges.</summary>
    public float Fields { get; init; }

    public float Snow { get; init; }

    /// <summary>How much of the ground is wooded, and up to what share of an island's height.</summary>
    public float Woodland { get; init; } = 0.5f;
    public float TreeLine { get; init; } = 0.72f;

    internal void Apply(ShaderValues values)
    {
        values.Set("_Sand", Sand);
        values.Set("_Grass", Grass);
        values.Set("_DryGrass", DryGrass);
        values.Set("_Rock", Rock);
        values.Set("_Cover", new Vector4(Strata, Overgrown, Fields, Snow));
    }
}
