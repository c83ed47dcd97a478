using Zeph.CameraControl;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using Zeph.Weapons;

namespace Zeph.Hud.Weapons;

/// <summary>Fires the chosen weapon, and says in words what keeps it from firing.</summary>
public sealed class FireButton : Widget
{
    const float RimDegreesPerSecond = 40, RingThickness = 7;

    readonly GameActionStatesAnimator _Animator;
    readonly Shape _Glow;
    readonly Ring _Rim;
    readonly Icon _Icon;
    readonly Text _Word;
    string _WordKey = "";

    public FireButton(IElement parent)
    {
        parent.Disc(Palette.Ink900.WithAlpha(0.6f), 204).Shadowed(new Shadow(12, 4, Palette.Abyss.WithAlpha(0.4f)))
            .Named("fire").Add(this);
        RectTransform.IsRound = true;
        _Rim = this.Ring(199, 3, Color.White);
        _Rim.Pieces = 40;
        _Rim.Gap = 0.5f;

        var ring = this.Ring(181, RingThickness, Palette.Signal);
        ring.TrackColor = HudKit.White(0.25f);
        ring.Gap = 0.06f;
        var disc = this.Disc(Color.Clear, 154).Bordered(HudKit.White(0.22f), 2);
        _Animator = disc.Add(new GameActionStatesAnimator { Disc = disc, Ring = ring });
        _Glow = disc.Disc(HudKit.White(0.36f), 150).BlendedTo(HudKit.White(0));
        _Icon = disc.Icon("", 70).At(Anchor.Center, 0, 18);
        _Word = disc.Label("").Aligned(TextAlign.Center).At(Anchor.Center, 0, -36).Sized(132, 32)
            .With(word => word.Overflow = TextOverflow.Shrink);

        this.KeyCap(BattleActions.Shoot, 24).At(Anchor.Bottom, 0, -2, Anchor.Center);
        this.Add(new CameraInputEventTranslator());
        this.Add(new ReactiveOnSceenButton { ActionName = BattleActions.Shoot }).Look =
            state => disc.Transform.LocalScale = new Vector3(1 + 0.02f * state.Hover - 0.06f * state.Press);
    }

    public string Word => _Word.Value;

    public void Show(in WeaponFace face)
    {
        // The word for a long shot warns, but the trigger is as ready as ever.
        bool isLit = face.TriggerKey is not null || face is { Status: WeaponStatus.OutOfRange, Obstacle: Obstacle.None };
        var dark = Palette.Ink900.WithAlpha(0.9f);
        _Animator.Ring.Pieces = face.RingPieces;
        _Animator.Target = face.Status switch
        {
            WeaponStatus.Active => new(Palette.SignalHi, Palette.Signal, RingThickness, face.RingFill),
            WeaponStatus.Ready or WeaponStatus.OutOfRange => new(isLit ? Palette.SignalLo : dark, Palette.Signal, RingThickness, face.RingFill),
            WeaponStatus.Reloading => new(dark, Palette.Info, RingThickness, face.RingFill),
            WeaponStatus.Capturing => new(dark, Palette.Signal, RingThickness, face.RingFill),
            _ => new(dark, Palette.Signal, RingThickness, FillFraction: 0),
        };

        _Glow.Shown(isLit);
        _Icon.IconName = face.Status is WeaponStatus.Inactive ? "lock" : face.Icon;
        _Icon.Color = isLit ? Palette.OnSignal : HudKit.White(0.5f);
        ShowWord(face, isLit);
        ShowRim(face);
    }

    void ShowWord(in WeaponFace face, bool isLit)
    {
        string key = face.TriggerKey ?? face.StatusKey;
        if (key == _WordKey)
            return;
        _WordKey = key;
        _Word.Says(key).Style = face.TriggerKey is null ? TextStyle.Row : TextStyle.Figure(24);
        _Word.Color = isLit ? Palette.OnSignal : Palette.TextHi;
    }

    void ShowRim(in WeaponFace face)
    {
        _Rim.Color = face.Status switch
        {
            _ when face.Obstacle is Obstacle.AimHigher or Obstacle.LandAhead => Palette.Warn,
            WeaponStatus.OutOfRange or WeaponStatus.OutOfRangeBlock or WeaponStatus.NoTarget or WeaponStatus.Blocked => Palette.Warn,
            WeaponStatus.NoAmmo => Palette.Bad,
            _ => HudKit.White(0.8f),
        };
        if (face.Status is WeaponStatus.Aiming or WeaponStatus.Capturing)
            _Rim.From = (float)(App.Clock.RealTime * RimDegreesPerSecond % 360);
    }
}
