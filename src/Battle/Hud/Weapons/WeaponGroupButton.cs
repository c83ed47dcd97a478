/*
 * Turns one WeaponFace into the look of a round button. The constructor builds the disc, ring,
 * icon, countdown, ammunition pill and key caps once, and Show then restyles them from the face.
 * Colours, thickness and fill of the ring go through the animator, while pieces, gap and track are
 * set on the ring itself. Show sets each of these anew at every call, so no look is left over from
 * an earlier status.
 */
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Weapons;

namespace Zeph.Hud.Weapons;

/// <summary>The round button of one weapon group.</summary>
public sealed class WeaponGroupButton : Widget
{
    const float Diameter = 84, ChosenDiameter = 92;
    const float IconSize = 38, SmallIconSize = 26, SmallIconLift = 15;
    const float ThinRing = 3, ThickRing = 5;
    const int Dashes = 16;
    const float DashGap = 0.45f, PieceGap = 0.12f;

    readonly GameActionStatesAnimator _Animator;
    readonly Icon _Icon;
    readonly Text _ReloadText;
    readonly Shape _Pill;
    readonly Text _Ammunition;
    readonly KeyHint _Previous, _Next;

    public WeaponGroupButton(IElement parent, string key)
    {
        parent.Box("weapon").Sized(Diameter).Add(this);
        RectTransform.IsRound = true;
        var disc = this.Disc(Color.Clear, Diameter).Bordered(HudKit.White(0.16f), 2).Shadowed(HudKit.Lift);
        var ring = disc.Ring(0, ThickRing, Color.White).Stretch(0.5f);
        _Animator = disc.Add(new GameActionStatesAnimator { Disc = disc, Ring = ring });
        _Icon = disc.Icon("");
        _ReloadText = disc.Label("", TextStyle.Figure(18), Color.White).At(Anchor.Center, 0, -9);
        _Pill = this.Plate(Palette.Ink900.WithAlpha(0.94f), Contour.Round).At(Anchor.Center, 26, -31).Sized(0, 24)
            .AsRow(padding: new Insets(7, 0), along: Align.Center);
        // The pill is sized with no width of its own, so this keeps it at least 30 wide for a
        // single digit.
        _Pill.Add(new LayoutElement { MinWidth = 30 });
        _Ammunition = _Pill.Label("", TextStyle.Figure(16));
        this.KeyCap(key).At(Anchor.Center, -30, 30);
        // Takes the same spot as the group's own key cap. Show reveals it only on the chosen
        // button, and only if there is another weapon to change to.
        _Previous = this.KeyCap("", onGamepad: BattleActions.PreviousWeapon).At(Anchor.Center, -30, 30);
        _Next = this.KeyCap("", onGamepad: BattleActions.NextWeapon).At(Anchor.Center, 30, 30);
        Button = this.AsHudButton();
    }

    public Button Button { get; }

    /// <summary>Where the button of an index stands, seen from the middle of the fire button.</summary>
    public static Vector2 PlaceAroundFire(int index)
    {
        // Index 0 stands at 196 degrees, left and a little low at about (-198, -57); index 1 at
        // 169.8 degrees, about (-203, 36), and so on clockwise over the top. Neighbours are some
        // 93 apart, while a chosen button beside a plain one needs 46 + 42 = 88, so a smaller
        // radius or step soon makes them overlap.
        const float Radius = 206, FirstDegrees = 196, StepDegrees = -26.2f;
        var (sin, cos) = MathF.SinCos((FirstDegrees + index * StepDegrees) * Maths.ToRadians);
        return new Vector2(cos, sin) * Radius;
    }

    /// <param name="hasOthers">Whether the player can choose another weapon instead.</param>
    public void Show(in WeaponFace face, bool chosen, bool hasOthers)
    {
        var ink = chosen ? Palette.Signal : Color.White;
        _Animator.Disc.Sized(chosen ? ChosenDiameter : Diameter);
        ShowRing(face, ink, chosen);
        ShowIcon(face, ink);
        ShowAmmunition(face, chosen ? Palette.Signal : Palette.Line);
        _Previous.Shown(chosen && hasOthers);
        _Next.Shown(chosen && hasOthers);
    }

    void ShowRing(in WeaponFace face, Color ink, bool chosen)
    {
        var back = chosen ? HudKit.ChosenInk : HudKit.Ink;
        // With 2 of 4 rounds loaded and half the pause left, the fill is (2 + 0.5) / 4 = 0.625:
        // two pieces lit and half of the third. Blocked and Inactive reach the last case, where
        // the ring turns transparent.
        _Animator.Target = face.Status switch
        {
            WeaponStatus.Active => new(Palette.Signal, Palette.SignalHi, ThickRing, face.RingFill),
            WeaponStatus.Ready or WeaponStatus.OutOfRange => new(back, ink, chosen ? ThickRing : ThinRing, face.RingFill),
            WeaponStatus.Reloading => new(back, Palette.Info, ThickRing, face.RingFill),
            WeaponStatus.Aiming or WeaponStatus.Capturing => new(back, ink.WithAlpha(0.7f), ThinRing, face.RingFill),
            WeaponStatus.OutOfRangeBlock or WeaponStatus.NoTarget => new(back, Palette.Warn, ThinRing),
            WeaponStatus.NoAmmo => new(back, Palette.Bad.WithAlpha(0.75f), ThinRing),
            _ => new(back, ink.WithAlpha(0), ThinRing),
        };

        // Neither status lets the weapon fire, so RingPieces is 0 in both and the dashes never
        // hide a magazine.
        bool isDashed = face.Status is WeaponStatus.OutOfRangeBlock or WeaponStatus.NoTarget;
        var ring = _Animator.Ring;
        ring.Pieces = isDashed ? Dashes : face.RingPieces;
        ring.Gap = isDashed ? DashGap : PieceGap;
        // The faint track lets spent rounds be seen, so it is there only while the weapon can
        // fire.
        ring.TrackColor = HudKit.White(face.CanFire ? 0.25f : 0);
        ring.RoundEnds = face.Status is WeaponStatus.Reloading;
    }

    void ShowIcon(in WeaponFace face, Color ink)
    {
        // Capturing has progress too, but shows it by the ring alone.
        bool counts = face.Status is WeaponStatus.Reloading;
        _ReloadText.Shown(counts).WriteCountdown(face.SecondsLeft);
        _Icon.IconName = face.Icon;
        _Icon.At(Anchor.Center, 0, counts ? SmallIconLift : 0).Sized(counts ? SmallIconSize : IconSize);
        // An active group's disc is filled with the signal colour, which is also the ink of a
        // chosen button, so its icon needs a colour of its own to stand out.
        _Icon.Color = face.Status switch
        {
            WeaponStatus.Active => Palette.OnSignal,
            WeaponStatus.Ready or WeaponStatus.OutOfRange => ink,
            WeaponStatus.NoAmmo or WeaponStatus.Inactive => ink.WithAlpha(0.3f),
            _ => ink.WithAlpha(0.6f),
        };
    }

    void ShowAmmunition(in WeaponFace face, Color border)
    {
        bool isEmpty = face.Status is WeaponStatus.NoAmmo;
        _Pill.BorderColor = (isEmpty ? Palette.Bad : border).WithAlpha(0.6f);
        _Ammunition.Color = isEmpty ? Palette.BadText : Palette.TextHi;
        // Null means endless supply, whereas 0 is a count and is written as such.
        if (face.Ammunition is { } rounds)
            _Ammunition.Write($"{rounds}");
        else
            _Ammunition.Value = "∞";
    }
}
