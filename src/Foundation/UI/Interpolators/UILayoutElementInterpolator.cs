/*
 * Blends a layout element's preferred size between a start and a finish state whenever the base
 * class passes a fraction, writing only the axes that the settings select.
 */
using Vantor.Interface;

namespace Quill.UI.Interpolators;

public sealed record LayoutElementSettings(bool InterpolatePreferredHeight = true, bool InterpolatePreferredWidth = false);

/// <summary>A preferred size: these numbers, or the current size of the referenced rectangle if there is one.</summary>
public sealed record LayoutElementState(float PreferredHeight = 0, float PreferredWidth = 0, RectTransform? ReferencedTransform = null)
{
    /// <summary>
    /// Read anew on each access, so a referenced rectangle that changes size during a transition
    /// moves that end along.
    /// </summary>
    public Vector2 Size => ReferencedTransform.IfAlive()?.Size ?? new Vector2(PreferredWidth, PreferredHeight);
}

public class UILayoutElementInterpolator : UIInterpolator<LayoutElement>
{
    public LayoutElementSettings? Settings { get; set; } = new();
    public LayoutElementState? StartState { get; set; }
    public LayoutElementState? FinishState { get; set; }

    protected override void Apply(LayoutElement target, float fraction)
    {
        if (Settings is null || StartState is null || FinishState is null)
            return;

        // A remap curve may leave the range from 0 to 1: between heights 40 and 120, 0.25 gives 60
        // and 1.1 stays at 120.
        var size = Vector2.Lerp(StartState.Size, FinishState.Size, Maths.Clamp01(fraction));
        if (Settings.InterpolatePreferredHeight)
            target.PreferredHeight = size.Y;
        if (Settings.InterpolatePreferredWidth)
            target.PreferredWidth = size.X;
    }
}
