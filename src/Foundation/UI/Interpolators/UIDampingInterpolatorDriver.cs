namespace Quill.UI.Interpolators;

/// <summary>Covers a share of the remaining way in each frame: a quick start and a soft arrival.</summary>
public class UIDampingInterpolatorDriver : UIInterpolatorDriver
{
    /// <summary>The way back is the same movement played in reverse.</summary>
    public bool Symmetrical { get; set; }

    /// <summary>A soft start and a quick arrival.</summary>
    public bool Inverted { get; set; }

    /// <summary>Per second.</summary>
    public float Damping { get; set; } = 10;

    protected override float GetNextFraction()
    {
        float distance = MathF.Abs(TargetFraction - CurrentFraction);
        bool inverted = CurrentFraction < TargetFraction ? Inverted : Symmetrical != Inverted;
        float step = AnimationTimeScale * DeltaTime * Damping * (inverted ? 1 - distance : distance);
        return Maths.MoveTowards(CurrentFraction, TargetFraction, Maths.AtLeast(step, Epsylon));
    }
}

/// <summary>Arrives softly but leaves in a hurry: towards a low target no step is shorter than the cut-off.</summary>
[UnusedByGame]
public class UIExpeditedInterpolatorDriver : UIDampingInterpolatorDriver
{
    public float Cutoff { get; set; } = 0.1f;

    protected override float Epsylon => TargetFraction > 0.5f ? FinestStep : Cutoff;
}
