/*
 * Draws one ability button and restyles it in place for each state. The constructor builds the
 * layers once, with the plate and the charge dots still clear, so Show must run before the tile
 * has its look. Show takes the whole state in each call and remembers none of it, so the owner
 * passes fresh times as they run down.
 */
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

public enum AbilityLight
{
    Ready,

    /// <summary>Ready, and worth using now.</summary>
    Advised,
    Working,
    CoolingDown,
}

/// <summary>The button of one ability, with a dot for each charge.</summary>
public sealed class AbilityTile : IElement
{
    readonly Shape _Advice;
    readonly Shape _Plate;
    readonly Icon _Icon;
    readonly Text _Seconds;
    /// <summary>
    /// Drains while the ability works and fills up while it cools down: with a share of 0.25 left
    /// it stands at 0.25 in the first case and at 0.75 in the second.
    /// </summary>
    readonly Shape _Strip;
    readonly Shape[] _Charges;

    public AbilityTile(IElement parent, string icon, int mostCharges, string key)
    {
        RectTransform = parent.Box(icon).Sized(78);
        _Advice = this.Plate(Color.Clear, new Contour(13, Cut: Metrics.AbilityCut + 4)).Stretch(-6).Bordered(Palette.Signal, 3)
            .Shadowed(new Shadow(8, 0, Palette.Signal.WithAlpha(0.3f)));
        _Plate = this.Plate(Color.Clear, new Contour(9, Cut: Metrics.AbilityCut)).Stretch().Shadowed(HudKit.Lift);
        _Icon = this.Icon(icon);
        _Seconds = this.Label("", TextStyle.Figure(18), Color.White).At(Anchor.Bottom, 0, 8);
        _Strip = this.Plate(Palette.Info, 2).Along(Anchor.Bottom, 4, 4, margin: 7);
        _Charges = [.. Enumerable.Range(0, mostCharges).Select(i => this.Disc(Color.Clear, 7.4f).At(Anchor.TopLeft, 8 + i * 11, 8))];
        this.KeyCap(key).At(Anchor.Bottom, 0, -13, Anchor.Center);
        Button = this.AsHudButton();
    }

    public RectTransform RectTransform { get; }
    public Button Button { get; }

    /// <param name="shareLeft">Of the time that it works or cools down.</param>
    public void Show(AbilityLight light, int charges, float shareLeft = 0, float secondsLeft = 0)
    {
        bool working = light == AbilityLight.Working;
        bool counts = working || light == AbilityLight.CoolingDown;
        _Advice.Enabled = light == AbilityLight.Advised;
        _Plate.Color = working ? Color.Lerp(Palette.Ink900, Palette.Good, 0.34f).WithAlpha(0.92f) : Palette.Ink900.WithAlpha(0.76f);
        _Plate.Bordered(working ? Palette.Good : HudKit.White(0.28f), working ? 2.5f : 1.5f);
        // The icon shrinks from 42 to 32 and moves up by 6 to make room for the seconds. Having no
        // charges dims it most, except while working, which is tested first.
        _Icon.At(Anchor.Center, 0, counts ? 6 : 0).Sized(counts ? 32 : 42).Color =
            working ? Color.Lerp(Palette.Good, Color.White, 0.4f) : HudKit.White(charges == 0 ? 0.3f : counts ? 0.5f : 1);
        // Rounded up, so 0.2 seconds still reads 1 and the figure is 0 only when the time has run
        // out.
        _Seconds.Value = counts ? $"{MathF.Ceiling(secondsLeft)}" : "";
        (_Strip.Color, _Strip.Fill) = working ? (Palette.Good, shareLeft) : (Palette.Info, counts ? 1 - shareLeft : 0);
        for (int i = 0; i < _Charges.Length; i++)
            _Charges[i].Color = i < charges ? Palette.Signal : HudKit.White(0.26f);
    }
}
