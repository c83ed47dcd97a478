namespace Zeph.UI.Parts;

/// <summary>Lets a designer try out how steeply the curve of a transition begins. It changes nothing on its object.</summary>
public sealed class TEMPCurveTangentCalculator : Component
{
    /// <summary>Counts as the slope itself, not as degrees.</summary>
    public float LeftTangentAngle { get; set; }

    /// <summary>From (0, 0) to (1, 1), where it arrives flat.</summary>
    public Curve OnCalculate() => new(new CurveKey(0, 0, OutTangent: LeftTangentAngle), new CurveKey(1, 1));
}
