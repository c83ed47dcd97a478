namespace Quill.UI.Interpolators;

/// <summary>Rotates between two sets of Euler angles in the world; by default two full turns, clockwise.</summary>
public class UIRotationInterpolator : UIInterpolator
{
    public Vector3 StartRotation { get; set; }
    public Vector3 FinishRotation { get; set; } = new(0, 0, -720);

    protected override void OnSetInterpolationFraction(float fraction) =>
        Transform.Euler = Vector3.Lerp(StartRotation, FinishRotation, Maths.Clamp01(fraction));
}

public class UIScaleInterpolator : UIInterpolator
{
    public Vector2 StartScale { get; set; }
    public Vector2 FinishScale { get; set; } = Vector2.One;

    protected override void OnSetInterpolationFraction(float fraction) =>
        RectTransform?.LocalScale = new Vector3(Vector2.Lerp(StartScale, FinishScale, Maths.Clamp01(fraction)), 1);
}
