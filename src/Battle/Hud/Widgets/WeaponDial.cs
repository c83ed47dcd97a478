/*
 * Shows one weapon as a round button with an icon, a state ring, a countdown and an ammunition
 * pill. The constructor builds the parts once; Show then restyles all that depends on the weapon's
 * face and on whether it is chosen, and hands the ring to ShowRing. Each call sets these values
 * anew, so nothing carries over from the previous state.
 */
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>The round button of one weapon.</summary>
public sealed class WeaponDial : IElement
{
    const float Diameter = 84;
    const int Dashes = 16;

    readonly Shape _Disc;
    readonly Ring _Ring;
    readonly Icon _Icon;
    readonly Text _Seconds;
    readonly Shape _Pill;
    readonly Text _Ammunition;

    public WeaponDial(IElement parent, string key)
    {
        RectTransform = parent.Box("weapon").Sized(Diameter);
        RectTransform.IsRound = true;
        _Disc = this.Disc(Color.Clear, Diameter).Bordered(HudKit.White(0.16f), 2).Shadowed(HudKit.Lift);
        // Stretched over the disc, so it grows along when the chosen weapon's disc goes from 84 to
        // 92.4.
        _Ring = _Disc.Ring(0, 5, Color.White).Stretch(0.5f);
        _Icon = _Disc.Icon("");
        _Seconds = _Disc.Label("", TextStyle.Figure(18), Color.White).At(Anchor.Center, 0, -9);
        _Pill = this.Plate(Palette.Ink900.WithAlpha(0.94f), Contour.Round).At(Anchor.Center, 26, -31).Sized(0, 24)
            .AsRow(padding: new Insets(7, 0), along: Align.Center);
        // The pill is created with no width; this minimum keeps it from getting too narrow around
        // a single digit.
        _Pill.Add(new LayoutElement { MinWidth = 30 });
        _Ammunition = _Pill.Label("", TextStyle.Figure(16));
        this.KeyCap(key).At(Anchor.Center, -30, 30);
        Button = this.AsHudButton();
    }

    public RectTransform RectTransform { get; }
    public Button Button { get; }

    /// <summary>Where the dial of an index stands, seen from the middle of the fire button.</summary>
    public static Vector2 PlaceAroundFire(int index)
    {
        const float Radius = 206, FirstDegrees = 196, StepDegrees = -26.2f;
        // Index 0 stands at 196 degrees, about (-198, -57), and each further index turns back by
        // 26.2 degrees, so index 1 is at 169.8.
        var (sin, cos) = MathF.SinCos((FirstDegrees + index * StepDegrees) * Maths.ToRadians);
        return new Vector2(cos, sin) * Radius;
    }

    public void Show(in WeaponFace face, bool chosen)
    {
        var light = face.Light;
        var lit = chosen ? Palette.Signal : Color.White;
        bool counts = light == WeaponLight.Reloading;
        // Being in use outranks being chosen for the colour, while the size depends on the choice
        // alone.
        _Disc.Sized(chosen ? Diameter * 1.1f : Diameter).Color = light == WeaponLight.InUse ? Palette.Signal
            : chosen ? Color.Lerp(Palette.Ink900, Palette.Signal, 0.2f).WithAlpha(0.9f)
            : Palette.Ink900.WithAlpha(0.72f);

        _Icon.IconName = face.Icon;
        // During reloading the icon shrinks and moves up to make room for the seconds below it.
        _Icon.At(Anchor.Center, 0, counts ? 15 : 2).Sized(counts ? 26 : chosen ? 41 : 37).Color = light switch
        {
            WeaponLight.Ready => lit,
            WeaponLight.InUse => Palette.OnSignal,
            WeaponLight.Empty or WeaponLight.Blocked => lit.WithAlpha(0.3f),
            _ => lit.WithAlpha(0.5f),
        };
        _Seconds.Value = counts ? HudKit.Countdown(face.SecondsLeft) : "";

        // Taken from the light, not from the ammunition count, so a count of 0 under another light
        // keeps the normal colours.
        bool empty = light == WeaponLight.Empty;
        _Pill.BorderColor = (empty ? Palette.Bad : chosen ? Palette.Signal : Palette.Line).WithAlpha(0.6f);
        (_Ammunition.Value, _Ammunition.Color) = (face.Ammunition?.ToString() ?? "∞", empty ? Palette.BadText : Palette.TextHi);
        ShowRing(face, lit, chosen);
    }

    void ShowRing(in WeaponFace face, Color lit, bool chosen)
    {
        (_Ring.Color, _Ring.Thickness) = face.Light switch
        {
            WeaponLight.Ready or WeaponLight.InUse => (lit, chosen || face.ShowsMagazine ? 5 : 3),
            WeaponLight.Reloading => (Palette.Info, 5),
            WeaponLight.Aiming => (lit.WithAlpha(0.7f), 2),
            WeaponLight.OutOfRange => (Palette.Warn, 4),
            WeaponLight.Empty => (Palette.Bad.WithAlpha(0.75f), 3),
            _ => (Color.Clear, 0),
        };
        (_Ring.Pieces, _Ring.Gap) =
            face.ShowsMagazine ? (face.Magazine, 0.12f) : (face.Light == WeaponLight.OutOfRange ? Dashes : 0, 0.45f);
        // The faint track makes spent shots visible: with 3 of 4 loaded, the ring has four pieces
        // and a fill of 0.75, which leaves one piece to the track.
        _Ring.TrackColor = HudKit.White(face.ShowsMagazine ? 0.25f : 0);
        _Ring.RoundEnds = face.Light == WeaponLight.Reloading;
        // Aiming has a progress too, but its ring is always drawn whole.
        _Ring.Fill = face.Light == WeaponLight.Aiming ? 1 : face.Fill;
    }
}
