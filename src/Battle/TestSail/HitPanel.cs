/*
 * Builds two round buttons with one helper, Round, and passes their clicks to TestSailService. The
 * large one acts on the ship in the sight, so SailScreen calls Show in its late frame to disable
 * it while nothing is sighted; the small one needs no such update. The keys named on them are read
 * in SailScreen.ReadKeys, which calls the same two service methods.
 */
using Vantor.Interface;
using Zeph.Hud.Widgets;

namespace Zeph.TestSail;

/// <summary>The two buttons that deal a test hit: to the ship in the sight, and to the player's own.</summary>
sealed class HitPanel
{
    readonly TestSailService _Sail;
    readonly Button _HitTarget;

    public HitPanel(IElement screen, TestSailService sail)
    {
        _Sail = sail;
        _HitTarget = Round(screen, "damage", "HitTarget", 140, great: true).At(Anchor.BottomRight, 48, 40).WithKey($"{SailKeys.HitTarget}");
        _HitTarget.Clicked += sail.HitSighted;
        Round(screen, "engine_hit", "HitOwnShip", 96, great: false).At(Anchor.BottomRight, 70, 204).WithKey($"{SailKeys.HitOwnShip}")
            .Clicked += sail.HitOwnShip;
    }

    public void Show() => _HitTarget.Interactable = _Sail.Sighted is not null;

    static Button Round(IElement parent, string icon, string name, float diameter, bool great)
    {
        var disc = parent.HudPlate(Contour.Round).Sized(diameter).Shadowed(HudKit.Lift).Named(name)
            .AsColumn(2, new Insets(0, 0, 0, 6), Align.Center, Align.Center);
        disc.RectTransform.IsRound = true;
        var symbol = disc.Icon(icon, MathF.Round(diameter * 0.38f));
        var word = disc.Label(SailTexts.Text(name), great ? TextStyle.PanelTitle : TextStyle.SmallLabel);
        var button = disc.AsHudButton();
        button.Look += state =>
        {
            // Only the great button takes the signal colours: lit is 1 while it is enabled and
            // falls to 0 as it becomes disabled, taking plate, rim and symbol along. The small one
            // stays at 0, so its rim goes from 0.3 at rest to 0.6 under the pointer.
            float lit = great ? 1 - state.Disabled : 0;
            var ink = Palette.Ink900.WithAlpha(0.76f);
            disc.Color = Color.Lerp(ink, Palette.SignalHi, lit);
            disc.BlendedTo(Color.Lerp(ink, Palette.SignalLo, lit)).Bordered(HudKit.White(0.3f + 0.3f * Math.Max(state.Hover, lit)), 2);
            symbol.Color = word.Color = Color.Lerp(HudKit.White(1 - 0.5f * state.Disabled), Palette.OnSignal, lit);
        };
        return button;
    }
}
