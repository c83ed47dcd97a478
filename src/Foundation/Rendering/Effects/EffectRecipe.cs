using Vantor.Drawing.Effects;

namespace Zeph.Rendering.Effects;

/// <summary>A file of <c>content/Effects</c>: the layers of particles that make one effect.</summary>
[ContentKind("Effect")]
public sealed class EffectRecipe : DataAsset
{
    public const string Folder = "Effects";

    public EffectRun Run { get; init; }

    /// <summary>The effect has a class of its own, which drives its layers and declares the template.</summary>
    public bool Driven { get; init; }

    /// <summary>Metres beyond which the effect may be left out, if that is nearer than for all effects.</summary>
    public float? Distance { get; init; }

    /// <summary>Whether the effect is played however far away or out of view it is.</summary>
    public bool IgnoresFilters { get; init; }

    /// <summary>The radius of the ring of foam that the effect leaves on the sea.</summary>
    public float Foam { get; init; }

    /// <summary>Metres within which the effect's flash bleaches the picture.</summary>
    public float Dazzle { get; init; }

    public required IReadOnlyList<EffectLayer> Layers { get; init; }
}

public enum EffectRun { Once, UntilStopped, WhileAttached }

/// <summary>The side of the water's surface on which particles can live.</summary>
public enum Medium { Any, Air, Water }

/// <summary>Particles of one sort. Pairs of numbers are minimum and maximum; curves run over a particle's life, 0 to 1.</summary>
public sealed record EffectLayer
{
    /// <summary>What the layer shows; also the name of its scene object.</summary>
    public required string Name { get; init; }

    public ParticleLook Look { get; init; }
    public Medium Medium { get; init; }

    /// <summary>Particles that fall into the sea float there, when a pawn dies over it. Only one layer of an effect can do so.</summary>
    public bool Floats { get; init; }

    /// <summary>The number of particles at the start, per second, and per metre that the effect moves.</summary>
    public int Burst { get; init; }
    public float Rate { get; init; }
    public float PerMetre { get; init; }

    /// <summary>Seconds before the layer begins, and for which it emits in an effect that runs once.</summary>
    public float Delay { get; init; }
    public float Duration { get; init; } = 0.05f;

    /// <summary>
    /// Where the layer emits, in a disc of this radius; and along which Euler angles, in a cone of this many degrees (180: a ball).
    /// </summary>
    public Vector3 Offset { get; init; }
    public float Radius { get; init; }

    /// <summary>Stretches that disc by this many metres fore and aft.</summary>
    public float Length { get; init; }
    public Vector3 Aim { get; init; }
    public float Spread { get; init; }

    /// <summary>The number of particles of a cone that share one direction, which makes jets of it.</summary>
    public int PerJet { get; init; } = 1;

    public required Vector2 Life { get; init; }
    public Vector2 Speed { get; init; }

    /// <summary>Metres a second squared upwards; negative for what falls.</summary>
    public float Lift { get; init; }

    /// <summary>The rate per second at which particles take on the speed of the air, and how much of the wind that air has.</summary>
    public float Drag { get; init; }
    public float Wind { get; init; } = 1;

    /// <summary>Whether the particles stay with the effect when that moves.</summary>
    public bool Follows { get; init; }

    /// <summary>Metres across, times the growth.</summary>
    public required Vector2 Size { get; init; }
    public Curve Growth { get; init; } = Curve.Constant(1);

    /// <summary>Stretches particles by the distance that they fly in this many seconds, and motionless ones by this many metres.</summary>
    public float Stretch { get; init; }

    /// <summary>Linear colour and opacity.</summary>
    public required Gradient Color { get; init; }
    public Curve Glow { get; init; } = new();
    public Curve Heat { get; init; } = Curve.Linear(0, 1.2f, 1, 0.3f);
}
