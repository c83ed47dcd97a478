/*
 * Draws the state of one ability on a HUD button: colours for its status, a strip and a countdown
 * for time, dots or a number for charges. The constructor builds the parts once, Initialize gives
 * them an icon, and Show repaints them from the status it is handed. The highest charge count is
 * kept between calls to Show, so Initialize must run before the button is given to another
 * ability.
 */
using Zeph.Abilities;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Abilities;

/// <summary>The button of one ability, with a dot for each charge.</summary>
public sealed class AbilityButton : Widget
{
    const int MaxDots = 5;
    const float DotPitch = 11;
    const float IconSize = 42, SmallIconSize = 32, SmallIconLift = 6;

    readonly Shape _ActivateHint;
    readonly Shape _Plate;
    readonly Icon _Icon;
    readonly Text _CooldownText;
    readonly Text _CountText;
    readonly Shape _Strip;
    readonly Shape[] _Dots;
    /// <summary>
    /// Highest count since Initialize, which stands in for a maximum: after 3 charges, 1 left shows
    /// one lit dot and two dim ones.
    /// </summary>
    int _MostCharges;

    public AbilityButton(IElement parent, string key)
    {
        parent.Box("ability").Sized(78).Add(this);
        _ActivateHint = this.Plate(Color.Clear, new Contour(13, Cut: Metrics.AbilityCut + 4)).Stretch(-5).Bordered(Palette.Signal, 3)
            .Shadowed(new Shadow(8, 0, Palette.Signal.WithAlpha(0.3f)));
        _Plate = this.Plate(Color.Clear, new Contour(9, Cut: Metrics.AbilityCut)).Stretch().Shadowed(HudKit.Lift);
        _Icon = this.Icon("");
        _CooldownText = this.Label("", TextStyle.Figure(18), Color.White).At(Anchor.Bottom, 0, 8);
        _CountText = this.Label("", TextStyle.Figure(14), Palette.Signal).At(Anchor.TopLeft, 8, 3);
        _Strip = this.Plate(Palette.Info, 2).Along(Anchor.Bottom, 4, 4, margin: 7);
        _Dots = [.. Enumerable.Range(0, MaxDots).Select(i => this.Disc(Color.Clear, 7.4f).At(Anchor.TopLeft, 8 + i * DotPitch, 8))];
        this.KeyCap(key).At(Anchor.Bottom, 0, -13, Anchor.Center);
        Button = this.AsHudButton();
    }

    public Button Button { get; }

    public void Initialize(string icon)
    {
        _Icon.IconName = icon;
        // Otherwise an ability with fewer charges would keep the dim dots, or the number, of the
        // one before it.
        _MostCharges = 0;
        this.Shown(true);
    }

    /// <param name="charges">Null when they never run out.</param>
    /// <param name="isAdvised">Whether now is a good moment to use it.</param>
    public void Show(in AbilityStatusData status, int? charges, bool isAdvised)
    {
        _ActivateHint.Enabled = isAdvised;
        // Null counts as 0, so an ability without limit shows neither dots nor number.
        ShowCharges(charges ?? 0);
        switch (status.Status)
        {
            case AbilityStatus.Active:
                _Plate.Bordered(Palette.Good, 2.5f).Color = Color.Lerp(Palette.Ink900, Palette.Good, 0.34f).WithAlpha(0.92f);
                _Icon.Color = Color.Lerp(Palette.Good, Color.White, 0.4f);
                ShowTime(Palette.Good, status.CurrentValueNormalized, status.CurrentValue);
                break;
            case AbilityStatus.Reloading:
                ShowPlain(iconOpacity: 0.5f);
                // The share is inverted, so a value of 0.25 fills three quarters of the strip; the
                // active state uses the value as it is.
                ShowTime(Palette.Info, 1 - status.CurrentValueNormalized, status.CurrentValue);
                break;
            default:
                ShowPlain(iconOpacity: status.Status is AbilityStatus.Ready ? 1 : 0.3f);
                ShowTime(Palette.Info, share: 0, seconds: 0);
                break;
        }
    }

    void ShowPlain(float iconOpacity)
    {
        _Plate.Bordered(HudKit.White(0.28f), 1.5f).Color = HudKit.Ink;
        _Icon.Color = HudKit.White(iconOpacity);
    }

    void ShowTime(Color color, float share, float seconds)
    {
        bool counts = seconds > 0;
        _Strip.Color = color;
        _Strip.Fill = share;
        // Rounded up, so 0.2 seconds left reads 1 and a visible countdown does not show 0.
        _CooldownText.Shown(counts).Write($"{MathF.Ceiling(seconds):0}");
        _Icon.At(Anchor.Center, 0, counts ? SmallIconLift : 0).Sized(counts ? SmallIconSize : IconSize);
    }

    /// <summary>More charges than there are dots are written as a number.</summary>
    void ShowCharges(int charges)
    {
        _MostCharges = Math.Max(_MostCharges, charges);
        // Judged by the highest count, not the present one: after 6 charges, 2 left is still
        // written as a number.
        bool fitDots = _MostCharges <= MaxDots;
        _CountText.Shown(!fitDots).Write($"{charges}");
        for (int i = 0; i < _Dots.Length; i++)
            _Dots[i].Shown(fitDots && i < _MostCharges).Color = i < charges ? Palette.Signal : HudKit.White(0.26f);
    }
}
