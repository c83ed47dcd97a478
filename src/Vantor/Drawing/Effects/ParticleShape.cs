namespace Vantor.Drawing.Effects;

/// <summary>Where particles start and in which direction, in the space of their system's object.</summary>
public abstract class ParticleShape
{
    public Vector3 Position { get; set; }

    /// <summary>Draws the shape out along a line with <see cref="Position"/> in its middle.</summary>
    public Vector3 Line { get; set; }

    internal (Vector3 Position, Vector3 Direction) Pick(ref SeededRandom random)
    {
        var (position, direction) = PickUnmoved(ref random);
        if (Line != Vector3.Zero)
            position += Line * random.Range(-0.5f, 0.5f);
        return (Position + position, direction);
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

    /// <summary>This many particles in a row start in the same direction; their different speeds draw them out into a jet.</summary>
    public int PerJet { get; set; } = 1;

    private protected override (Vector3, Vector3) PickUnmoved(ref SeededRandom random)
    {
        _LeftOfJet--;
        if (_LeftOfJet <= 0)
        {
            _Jet = (random.OnUnitCircle(), MathF.Sqrt(random.NextFloat()));
            _LeftOfJet = PerJet;
        }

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
