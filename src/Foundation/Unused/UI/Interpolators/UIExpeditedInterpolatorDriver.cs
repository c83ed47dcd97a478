namespace Quill.UI.Interpolators;

/// <summary>Arrives softly but leaves in a hurry: towards a low target no step is shorter than the cut-off.</summary>
[UnusedByGame]
public class UIExpeditedInterpolatorDriver : UIDampingInterpolatorDriver
{
    public float Cutoff { get; set; } = 0.1f;

    protected override float Epsylon => TargetFraction > 0.5f ? FinestStep : Cutoff;
}
