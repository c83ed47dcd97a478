/*
 * Holds at most three ribbons, oldest first, and removes one when a fourth arrives or its time is
 * up.
 */
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Achievements;

/// <summary>Ribbons that show, for some seconds, what the player has just achieved.</summary>
public sealed class RibbonColumn : Widget
{
    const int MaxRibbons = 3;

    readonly List<(CanvasGroup Ribbon, double Until)> _Ribbons = [];

    /// <inheritdoc cref="HudKit.Ribbon"/>
    public void ShowRibbon(string icon, string textKey, string detail, bool great)
    {
        if (_Ribbons.Count == MaxRibbons)
            DropOldest();
        _Ribbons.Add((this.Ribbon(icon, textKey, detail, great).Add(new CanvasGroup()), App.Clock.RealTime + Motion.ToastStay));
    }

    protected override void OnFrame()
    {
        // The quotient stays above 1 until less than ToastOut is left, so fading is confined to
        // the end.
        foreach (var (ribbon, until) in _Ribbons)
            ribbon.Alpha = (float)(until - App.Clock.RealTime) / Motion.ToastOut;
        // Ribbons get the same stay, so checking the first is enough.
        if (_Ribbons is [{ Ribbon.Alpha: 0 }, ..])
            DropOldest();
    }

    void DropOldest()
    {
        _Ribbons[0].Ribbon.Object.DestroyNow();
        _Ribbons.RemoveAt(0);
    }
}
