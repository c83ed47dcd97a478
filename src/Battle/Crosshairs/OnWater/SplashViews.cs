using Quill.Localization;
using Vantor.Drawing.Effects;
using Zeph.Hud.Widgets;
using Zeph.Weapons;

namespace Zeph.Crosshairs.OnWater;

/// <summary>
/// The rings of a burst: full damage within the inner one, fading to none at the outer. Bombs have only the inner one: further from a hull
/// they sink without a burst.
/// </summary>
class WorldSplashCrosshairView : SeaMark
{
    const float FarLineWidth = 0.35f, CloseLineWidth = 0.14f;

    readonly Ring _Gradient, _InnerCircle, _OuterCircle;
    readonly float _LineWidth;

    /// <param name="isBomb">Seen from close by, from a bomber: it is drawn finer, and aircraft in front of it hide it.</param>
    public WorldSplashCrosshairView(string name, SceneObject parent, bool isBomb = false) : base(name, parent, canBeHidden: isBomb)
    {
        _LineWidth = isBomb ? CloseLineWidth : FarLineWidth;
        _Gradient = Band(Color.White).With(ring => ring.Fade = 0.85f).Shown(!isBomb);
        _InnerCircle = Band(Color.White).With(ring => ring.RimWidth = isBomb ? 0 : 1.5f);
        _OuterCircle = Band(Color.White).Shown(!isBomb);
        _OuterCircle.Pieces = 36;
        _OuterCircle.Gap = 0.45f;
        SetStatus(WeaponStatus.Ready);
    }

    public void SetSplash(float splashRadius, float detectionRadius)
    {
        Reach = splashRadius;
        SetRadii(_Gradient, detectionRadius, splashRadius);
        SetRadii(_InnerCircle, detectionRadius - _LineWidth, detectionRadius);
        SetRadii(_OuterCircle, splashRadius - _LineWidth, splashRadius);
    }

    public void SetStatus(WeaponStatus status)
    {
        var (color, fill) = status switch
        {
            WeaponStatus.Ready or WeaponStatus.Active => (Palette.Signal, 0.09f),
            WeaponStatus.OutOfRangeBlock => (Palette.Bad, 0.16f),
            _ => (HudKit.White(0.7f), 0f),
        };
        _InnerCircle.Color = color;
        _OuterCircle.Color = color;
        _Gradient.Color = color.WithAlpha(fill);
    }
}

/// <summary>Seconds, written on the water above a mark, since the rockets and the line from the ship come from below.</summary>
sealed class FlightTimeLabel
{
    readonly Shape _Ground;
    readonly Text _Text;
    float _Shown = float.NaN;

    public FlightTimeLabel(IElement parent)
    {
        _Ground = parent.SeaGround();
        _Text = _Ground.SeaLabel("", TextStyle.Figure(26));
    }

    /// <param name="above">Metres from the middle of its mark.</param>
    public void Show(float seconds, float above)
    {
        _Ground.At(Anchor.Center, 0, SeaMark.Units(above), Anchor.Bottom);

        // On low graphics the world's picture has fewer pixels than the window: too few for figures of this size.
        _Ground.Transform.LocalScale = new Vector3(1 / Maths.AtMost(App.Current.Graphics.Quality.Scale, 1));
        float rounded = MathF.Round(Maths.AtLeast(seconds, 0), 1);
        if (rounded == _Shown)
            return;
        _Shown = rounded;
        _Text.Literal = LocalizationService.Current.Format("Game/Hud/Seconds", rounded.ToString("F1", App.Current.Interface.Numbers));
    }
}

/// <summary>A rocket or bomb in flight and where it will come down.</summary>
readonly record struct ExpectedImpact(
    Vector3 Projectile, Vector3 Place, float SplashRadius, float DetectionRadius, float SecondsLeft, float SecondsInAll);

/// <summary>Where a rocket or bomb will come down: its burst, a ring that empties during the flight, and a line up to it.</summary>
sealed class WorldTargetView : WorldSplashCrosshairView
{
    const float ClockRadius = 3.5f, ClockWidth = 0.8f, DirectionWidth = 0.25f;

    /// <summary>
    /// The scale of the marks of bombs, which fall by the dozen and close to the camera. Their marks have no figure either.
    /// </summary>
    const float BombScale = 0.25f;

    readonly Ring _CircleTimeToDamage;
    readonly FlightTimeLabel? _TimeText;
    readonly LineRenderer _Direction;
    readonly bool _IsBomb;

    public WorldTargetView(SceneObject parent, bool isBomb) : base("impact", parent, isBomb)
    {
        _IsBomb = isBomb;
        float scale = isBomb ? BombScale : 1;
        _CircleTimeToDamage = SetRadii(Band(Color.White), scale * (ClockRadius - ClockWidth), scale * ClockRadius);
        _CircleTimeToDamage.RimWidth = scale * 1.5f;
        _Direction = this.Add(new LineRenderer
        {
            Width = scale * DirectionWidth,
            Colors = Gradient.Of(HudKit.White(0.7f), HudKit.White(0.15f)),
        });
        if (!isBomb)
            _TimeText = new FlightTimeLabel(this);
    }

    public void Show(in ExpectedImpact impact, float heading)
    {
        Place(impact.Place, heading);
        SetSplash(impact.SplashRadius, _IsBomb ? BombScale * (ClockRadius + ClockWidth) : impact.DetectionRadius);
        _CircleTimeToDamage.Fill = impact.SecondsLeft / impact.SecondsInAll;
        _TimeText?.Show(impact.SecondsLeft, above: ClockRadius + ClockWidth);

        _Direction.Points.Clear();
        if (impact.Projectile.Y > Height)
            _Direction.Points.AddRange(Position, impact.Projectile);
    }
}

/// <summary>A pool of impact marks that grows as needed; unused marks are hidden.</summary>
sealed class WorldTargetViews(SceneObject parent, bool areBombs = false)
{
    readonly List<WorldTargetView> _Views = [];
    int _Used;

    /// <param name="heading">The heading in which the top of the figures points.</param>
    public void Show(in ExpectedImpact impact, float heading)
    {
        if (_Used == _Views.Count)
            _Views.Add(new WorldTargetView(parent, areBombs));
        _Views[_Used].Shown(true).Show(impact, heading);
        _Used++;
    }

    /// <summary>Hides the marks that were not shown since the last call.</summary>
    public void EndFrame()
    {
        for (int index = _Used; index < _Views.Count; index++)
            _Views[index].Shown(false);
        _Used = 0;
    }
}
