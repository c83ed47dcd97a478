namespace Vantor.Interface;

/// <summary>Tells the layout above how large this rectangle wants to be, whatever it holds.</summary>
public sealed class LayoutElement : LayoutWidget
{
    public float? PreferredWidth { get; set => Change(ref field, value); }
    public float? PreferredHeight { get; set => Change(ref field, value); }
    public float MinWidth { get; set => Change(ref field, value); }
    public float MinHeight { get; set => Change(ref field, value); }

    /// <summary>The rectangle's share of the room that a row has to spare, or lacks.</summary>
    public float FlexibleWidth { get; set => Change(ref field, value); }

    /// <summary>The rectangle's share of the room that a column has to spare, or lacks.</summary>
    public float FlexibleHeight { get; set => Change(ref field, value); }

    internal float? Preferred(Axis axis) => axis == Axis.Horizontal ? PreferredWidth : PreferredHeight;

    internal float Min(Axis axis) => axis == Axis.Horizontal ? MinWidth : MinHeight;

    internal float Flexible(Axis axis) => axis == Axis.Horizontal ? FlexibleWidth : FlexibleHeight;

    protected override void OnEnabled() => RectTransform.Element = this;

    protected override void OnDisabled() => RectTransform.Element = null;
}
