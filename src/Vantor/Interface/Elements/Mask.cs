namespace Vantor.Interface;

/// <summary>Clips its children to its rectangle, for drawing and for the pointer. Masks cannot be rotated.</summary>
public sealed class Mask : Widget
{
    public float Radius { get; set; }

    /// <summary>Over how many units the content fades out towards the sides (x) and towards top and bottom (y).</summary>
    public Vector2 Softness { get; set; }

    protected override void OnEnabled() => RectTransform.Mask = this;

    protected override void OnDisabled() => RectTransform.Mask = null;
}
