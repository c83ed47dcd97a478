using Vantor.Drawing;
using Zeph.Models.Land;

namespace Quill.Models.Lights;

public abstract record VolumetricLightSettings
{
    /// <summary>The layers that block the light.</summary>
    public GroundLayers Layers { get; init; } = GroundLayers.Ground | GroundLayers.Cleared;

    public float Length { get; init; } = 10;
    public float StartWidth { get; init; } = 0.5f;

    /// <summary>Metres before its end over which a ray fades, and how.</summary>
    public float AttenuationDistance { get; init; } = 1.5f;
    public Curve AttenuationCurve { get; init; } = Curve.Linear();

    public int HeightSubdivisions { get; init; } = 6;
}

/// <summary>One ray, in the light's own space.</summary>
/// <param name="AngularFraction">Its place around the outline, from 0 to 1.</param>
/// <param name="RequestedMagnitude">How long it would be if nothing blocked it.</param>
public readonly record struct VolumetricLightTrace(float AngularFraction, Vector3 Start, Vector3 End, float RequestedMagnitude)
{
    public Vector3 GetDirection() => (End - Start).Normalized();
    public Vector3 GetPosition(float share) => Start + (End - Start) * Maths.Clamp01(share);
}

/// <summary>A shaft of light as a mesh with two sides, whose rays end on the ground they fall on. It shines along +z.</summary>
/// <remarks>Red fades towards the ends of the rays; v runs from 1 at the source to 0 at the full length, u around the outline.</remarks>
public abstract class VolumetricLight(VolumetricLightSettings settings)
{
    readonly List<Vector3> _Vertices = [], _Normals = [];
    readonly List<Color> _Colors = [];
    readonly List<Vector2> _UVs = [];
    readonly List<int> _Triangles = [];

    /// <param name="place">Transforms from the light's space to that of the ground.</param>
    /// <param name="ground">Null where nothing is in the way, as for a beam that turns above the sea.</param>
    public Mesh Bake(Matrix4x4 place, GroundCast? ground)
    {
        Matrix4x4.Invert(place, out var back);
        VolumetricLightTrace[] traces = [.. GenerateData().Select(trace => Cast(trace, place, back, ground))];
        AddSurface(traces, isOuter: true);
        AddSurface(traces, isOuter: false);
        return new Mesh { Name = "Light" }.SetPositions([.. _Vertices]).SetNormals([.. _Normals]).SetColors([.. _Colors])
            .SetUv0([.. _UVs]).SetIndices([.. _Triangles]);
    }

    protected abstract IEnumerable<VolumetricLightTrace> GenerateData();

    VolumetricLightTrace Cast(VolumetricLightTrace trace, Matrix4x4 place, Matrix4x4 back, GroundCast? ground)
    {
        Vector3 from = Vector3.Transform(trace.Start, place), to = Vector3.Transform(trace.End, place);
        var end = ground?.Invoke(from, to, settings.Layers)?.Point;
        return trace with
        {
            End = end is { } hit ? Vector3.Transform(hit, back) : trace.End,
            RequestedMagnitude = Vector3.Distance(from, to),
        };
    }

    void AddSurface(VolumetricLightTrace[] traces, bool isOuter)
    {
        if (traces.Length == 0)
            return;
        int first = _Vertices.Count, rows = Math.Max(1, settings.HeightSubdivisions);
        for (int column = 0; column <= traces.Length; column++)
        {
            var ray = traces[column % traces.Length];
            for (int row = 0; row <= rows; row++)
            {
                var point = ray.GetPosition((float)row / rows);
                var across = Vector3.Cross(ray.GetDirection(), point.WithZ(0).Normalized()).Normalized();
                var inward = Vector3.Cross(ray.GetDirection(), across).Normalized();
                float fade = settings.AttenuationCurve.Evaluate(
                    Maths.Clamp01(Vector3.Distance(point, ray.End) / Maths.AtLeast(settings.AttenuationDistance, 0.001f)));
                _Vertices.Add(point);
                _Normals.Add(isOuter ? -inward : inward);
                _Colors.Add(new Color(fade, 1, 1));
                _UVs.Add(new Vector2(column == traces.Length ? 1 : ray.AngularFraction,
                    1 - Vector3.Distance(point, ray.Start) / Maths.AtLeast(ray.RequestedMagnitude, 0.001f)));
            }
        }

        for (int column = 0; column < traces.Length; column++)
        {
            for (int row = 0; row < rows; row++)
            {
                int here = first + column * (rows + 1) + row, next = here + rows + 1;
                int[] square = [here, here + 1, next, next + 1, next, here + 1];
                _Triangles.AddRange(isOuter ? square.Reverse() : square);
            }
        }
    }
}

public sealed record VolumetricLightRoundSettings : VolumetricLightSettings
{
    public float RadiusTop { get; init; } = 1;
    public float RadiusBottom { get; init; } = 5;
    public int BaseRays { get; init; } = 25;
}

/// <summary>A cone of light.</summary>
public sealed class VolumetricLightRound(VolumetricLightRoundSettings settings) : VolumetricLight(settings)
{
    protected override IEnumerable<VolumetricLightTrace> GenerateData()
    {
        for (int i = 0; i < settings.BaseRays; i++)
        {
            float fraction = (float)i / settings.BaseRays;
            var (sin, cos) = MathF.SinCos(fraction * MathF.Tau);
            yield return new VolumetricLightTrace(fraction, new Vector3(cos, sin, 0) * settings.RadiusTop,
                new Vector3(cos * settings.RadiusBottom, sin * settings.RadiusBottom, settings.Length), 0);
        }
    }
}

public sealed record VolumetricLightSquareSettings : VolumetricLightSettings
{
    public float AspectRatio { get; init; } = 1;

    /// <summary>Degrees by which the beam opens.</summary>
    public float Angle { get; init; } = 45;
    public int BaseRaysPerSide { get; init; } = 5;
}

/// <summary>A beam from a rectangular lamp.</summary>
public sealed class VolumetricLightSquare(VolumetricLightSquareSettings settings) : VolumetricLight(settings)
{
    static readonly Vector2[] _Corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];

    protected override IEnumerable<VolumetricLightTrace> GenerateData()
    {
        float width = settings.StartWidth / 2, height = width * settings.AspectRatio / 2;
        float growth = (width + settings.Length * MathF.Tan(settings.Angle / 2 * Maths.ToRadians)) / width;
        for (int side = 0; side < 4; side++)
        {
            int count = side % 2 == 0 ? Maths.RoundToInt(settings.AspectRatio * settings.BaseRaysPerSide) : settings.BaseRaysPerSide;
            for (int i = 0; i < count; i++)
            {
                float along = (float)i / count;
                var edge = Vector2.Lerp(_Corners[side], _Corners[(side + 1) % 4], along) * new Vector2(width, height);
                yield return new VolumetricLightTrace(
                    (side + along) / 4, new Vector3(edge, 0), new Vector3(edge * growth, settings.Length), 0);
            }
        }
    }
}
