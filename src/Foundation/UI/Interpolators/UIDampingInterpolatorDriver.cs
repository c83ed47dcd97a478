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
