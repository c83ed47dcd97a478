/*
 * Shows a weapon's state on one round button. The constructor builds the layers and ties the press
 * to an input control through OnScreenButton, so pressing doesn't pass through Show. Show derives
 * the colours, icon and fill from the face it is given, and must be called again for a change to
 * appear.
 */
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>The fire button. It shows the chosen weapon, and holds an input control down while it is pressed.</summary>
public sealed class FireDial : IElement
{
    /// <summary>
    /// One turn of the rim takes nine seconds.
    /// </summary>
    const float AimingDegreesPerSecond = 40;

    readonly Ring _Rim;
    readonly Ring _Ring;
    readonly Shape _Disc;
    readonly Icon _Icon;
    readonly Text _Word;

    public FireDial(IElement parent, string controlPath, string key)
    {
        RectTransform = parent.Disc(Palette.Ink900.WithAlpha(0.6f), 204).Shadowed(new Shadow(12, 4, Palette.Abyss.WithAlpha(0.4f)))
            .Named("fire").RectTransform;
        RectTransform.IsRound = true;
        _Rim = this.Ring(199, 3, Color.White).With(rim => (rim.Pieces, rim.Gap) = (40, 0.5f));
        _Ring = this.Ring(181, 7, Palette.Signal).With(ring => (ring.TrackColor, ring.Gap) = (HudKit.White(0.25f), 0.06f));
        _Disc = this.Disc(Palette.Signal, 154);
        _Icon = _Disc.Icon("", 74).At(Anchor.Center, 0, 14);
        _Word = _Disc.Label("").At(Anchor.Center, 0, -42);
        this.KeyCap(key, 24).At(Anchor.Bottom, 0, -2, Anchor.Center);
        // Scales the disc alone, so the rings and the key keep their size: 1.02 under the pointer,
        // 0.96 when also pressed.
        Button = this.Add(new OnScreenButton
        {
            ControlPath = controlPath,
            Look = state => _Disc.Transform.LocalScale = new Vector3(1 + 0.02f * state.Hover - 0.06f * state.Press),
        });
    }

    public RectTransform RectTransform { get; }
    public OnScreenButton Button { get; }

    /// <param name="word">"Fire", or what keeps the weapon from it.</param>
    public void Show(in WeaponFace face, string word)
    {
        bool bright = face.Light is WeaponLight.Ready or WeaponLight.InUse;
        (_Disc.Color, _Disc.EndColor) = face.Light switch
        {
            WeaponLight.Ready => (Palette.SignalHi, Palette.SignalLo),
            WeaponLight.InUse => (Color.White, Palette.SignalHi),
            _ => (Palette.Ink800.WithAlpha(0.9f), Palette.Ink900.WithAlpha(0.9f)),
        };
        _Disc.Bordered(HudKit.White(bright ? 0.5f : 0.16f), 2);
        _Icon.IconName = face.Light == WeaponLight.Blocked ? "lock" : face.Icon;
        _Icon.Color = bright ? Palette.OnSignal : HudKit.White(0.5f);
        (_Word.Value, _Word.Style, _Word.Color) = (word, TextStyle.Figure(bright ? 24 : 16), bright ? Palette.OnSignal : Palette.TextHi);

        _Rim.Color =
            face.Light switch { WeaponLight.OutOfRange => Palette.Warn, WeaponLight.Empty => Palette.Bad, _ => HudKit.White(0.8f) };
        // The rim turns only while Show keeps being called, and stays at its last angle
        // afterwards. The remainder is taken before the cast, so that a large time doesn't lose
        // precision as a float; 10 seconds give 400, which becomes 40.
        if (face.Light == WeaponLight.Aiming)
            _Rim.From = (float)(Clock.Current.RealTime * AimingDegreesPerSecond % 360);
        _Ring.Color = face.Light == WeaponLight.Reloading ? Palette.Info : Palette.Signal;
        _Ring.Pieces = face.ShowsMagazine ? face.Magazine : 0;
        // In these three states the ring is empty, whatever fill the face carries.
        _Ring.Fill = face.Light is WeaponLight.OutOfRange or WeaponLight.Empty or WeaponLight.Blocked ? 0 : face.Fill;
    }
}
