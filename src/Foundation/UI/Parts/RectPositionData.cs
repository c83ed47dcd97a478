using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>The position of a hint or an announcement on the screen.</summary>
public readonly record struct RectPositionData(Vector2 AnchoredPosition, Vector2 AnchorMax, Vector2 AnchorMin)
{
    public RectPositionData(Anchor anchor, Vector2 anchoredPosition) : this(anchoredPosition, PointOf(anchor), PointOf(anchor)) { }

    static Vector2 PointOf(Anchor anchor) => Ui.PointOf(Enum.IsDefined(anchor) ? anchor : Anchor.Center);
}

public static class RectTransformExtension
{
    public static void SetAnchoredPosition(this RectTransform rectangle, RectPositionData data) =>
        (rectangle.AnchoredPosition, rectangle.AnchorMax, rectangle.AnchorMin) = data;
}
