namespace Vantor.Drawing.Effects;

/// <summary>Where particles start and in which direction, in the space of their system's object.</summary>
public abstract class ParticleShape
{
    public Vector3 Position { get; set; }
    public Vector3 Scale { get; set; } = Vector3.One;

    internal (Vector3 Position, Vector3 Direction) Pick(ref SeededRandom random)
    {
        var (position, direction) = PickUnmoved(ref random);
        return (Position + position * Scale, direction);
    }

    private protected abstract (Vector3 Position, Vector3 Direction) PickUnmoved(ref SeededRandom random);
}

/// <summary>From a disc along the forward axis, fanning out.</summary>
public sealed class ConeShape : ParticleShape
{
    (Vector2 Around, float Outwards) _Jet;
    int _LeftOfJet;

    /// <summary>Degrees between the axis and the rim.</summary>
    public float Angle { get; set; } = 25;
    public float Radius { get; set; }

    /// <summary>So many particles in a row take the same way; their different speeds draw them out into a jet.</summary>
    public int PerJet { get; set; } = 1;

    private protected override (Vector3, Vector3) PickUnmoved(ref SeededRandom random)
    {
        if (--_LeftOfJet <= 0)
            (_Jet, _LeftOfJet) = ((random.OnUnitCircle(), MathF.Sqrt(random.NextFloat())), PerJet);
        var (around, outwards) = _Jet;
        var (sine, cosine) = MathF.SinCos(outwards * Angle * Maths.ToRadians);
        return (new Vector3(around * outwards * Radius, 0), new Vector3(around * sine, cosine));
    }
}

/// <summary>From inside a ball, outwards.</summary>
public sealed class SphereShape : ParticleShape
{
    public float Radius { get; set; }

    private protected override (Vector3, Vector3) PickUnmoved(ref SeededRandom random)
    {
        var direction = random.OnUnitSphere();
        return (direction * MathF.Cbrt(random.NextFloat()) * Radius, direction);
    }
}

/// <summary>From the surface of a mesh, evenly by area, along its faces' normals.</summary>
public sealed class MeshShape : ParticleShape
{
    float[]? _AreaUpTo;

    public Mesh? Mesh
    {
        get;
        set => (field, _AreaUpTo) = (value, null);
    }

    private protected override (Vector3, Vector3) PickUnmoved(ref SeededRandom random)
    {
        if (Mesh is not { TriangleCount: > 0 } mesh)
            return (Vector3.Zero, Vector3.UnitY);
        if (_AreaUpTo?.Length != mesh.TriangleCount)
            _AreaUpTo = SumAreas(mesh);

        int found = Array.BinarySearch(_AreaUpTo, random.NextFloat() * _AreaUpTo[^1]);
        var (corner, first, second) = Triangle(mesh, Math.Min(found < 0 ? ~found : found, _AreaUpTo.Length - 1));
        float across = MathF.Sqrt(random.NextFloat());
        return (corner + Vector3.Lerp(first, second, random.NextFloat()) * across, Vector3.Cross(first, second).Normalized());
    }

    static float[] SumAreas(Mesh mesh)
    {
        var sums = new float[mesh.TriangleCount];
        float sum = 0;
        for (int i = 0; i < sums.Length; i++)
        {
            var (_, first, second) = Triangle(mesh, i);
            sums[i] = sum += Vector3.Cross(first, second).Length();
        }

        return sums;
    }

    static (Vector3 Corner, Vector3 FirstEdge, Vector3 SecondEdge) Triangle(Mesh mesh, int index)
    {
        var corners = mesh.Indices.Slice(3 * index, 3);
        var corner = mesh.Positions[corners[0]];
        return (corner, mesh.Positions[corners[1]] - corner, mesh.Positions[corners[2]] - corner);
    }
}
