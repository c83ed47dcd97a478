namespace Zeph.Events;

/// <summary>Rays that turn slowly behind something precious, and sparks that fly out from it.</summary>
public sealed class Sunburst : Graphic
{
    const int Rays = 18, Sparks = 44;
    const float RadiansPerSecond = 0.07f, SparkSeconds = 2.8f;

    /// <summary>The golden ratio: its multiples never coincide, which scatters the sparks without random numbers.</summary>
    const float Scatter = 0.618034f;

    /// <summary>Seconds since the light was lit.</summary>
    public float Seconds { get; set => Change(ref field, value); }

    public bool HasSparks { get; init; } = true;

    protected override void BuildMesh(UiMesh mesh)
    {
        var center = RectTransform.Rect.Center;
        float radius = RectTransform.Size.X / 2;
        const float pitch = MathF.Tau / Rays;
        for (int ray = 0; ray < Rays; ray++)
        {
            float angle = ray * pitch + Seconds * RadiansPerSecond;
            mesh.AddTriangle(
                new UiVertex(center, Color),
                new UiVertex(center + radius * Towards(angle), Color.WithAlpha(0)),
                new UiVertex(center + radius * Towards(angle + pitch / 2), Color.WithAlpha(0)));
        }

        for (int spark = 0; HasSparks && spark < Sparks; spark++)
            AddSpark(mesh, spark, center, radius);
    }

    static Vector2 Towards(float radians) => new(MathF.Cos(radians), MathF.Sin(radians));

    /// <summary>All sparks start together, but each has its own lifetime, so they drift apart.</summary>
    void AddSpark(UiMesh mesh, int index, Vector2 center, float radius)
    {
        float vigour = 0.45f + 0.55f * (index * index * Scatter % 1);
        float age = Seconds / (SparkSeconds * vigour) % 1;
        var direction = Towards(index * Scatter * MathF.Tau);
        var head = center + direction * radius * vigour * Motion.EaseOut(age);
        float length = float.Lerp(36, 2, Motion.EaseOut(age));
        var light = Color.Lerp(Color.WithAlpha(1), Color.White, 0.5f).WithAlpha(1 - age);
        mesh.AddLine(head - direction * length, head, 2 + 2 * vigour, light, roundEnds: true);
    }
}
