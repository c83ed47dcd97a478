using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>Makes room for a notch of a fixed size.</summary>
public static class NotchExtensions
{
    public const float NotchSize = 80;

    /// <summary>Takes it off both sides.</summary>
    public static void BreakAndResizeRectTransformForIPhone(this RectTransform rect) =>
        rect.SetOffsets(rect.OffsetMin + Vector2.UnitX * NotchSize, rect.OffsetMax - Vector2.UnitX * NotchSize);

    public static void BreakAndMoveRectTransformForIPhone(this Transform transform, bool toRight) =>
        transform.Position += Vectors.Right * (toRight ? NotchSize : -NotchSize);
}

/// <summary>Stretches its rectangle over its parent when it is created.</summary>
public sealed class PanelReset : Component
{
    protected override void OnCreated() => (Transform as RectTransform)?.Stretch();
}

/// <summary>Notes how its element gives way to a notch, for the code that calls <see cref="NotchExtensions"/>.</summary>
public sealed class NotchTransformBreaker : Component
{
    public bool ToRight { get; init; }
    public bool Resize { get; init; }
}
