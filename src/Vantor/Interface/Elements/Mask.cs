namespace Vantor.Interface;

/// <summary>Hides what its children draw outside its rectangle, and keeps the pointer from it. Masks do not turn.</summary>
public sealed class Mask : Widget
{
    public float Radius { get; set; }

    /// <summary>Over how many units the content fades out towards the sides (x) and towards top and bottom (y).</summary>
    public Vector2 Softness { get; set; }

    protected override void OnEnabled() => RectTransform.Mask = this;

    protected override void OnDisabled() => RectTransform.Mask = null;
}
