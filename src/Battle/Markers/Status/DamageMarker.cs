using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Interpolators;
using Quill.UI.Markers;
using Vantor.Entities;
using Vantor.Interface;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Markers.Status;

public sealed class DamageMarkerData : MarkerData
{
    /// <summary>Since the widget last asked.</summary>
    public int DamageAmount;
}

/// <summary>Hands the damage that the local player does to a unit to its widget, each hit once.</summary>
public sealed class DamageMarkerProvider() : EntityMarkerProvider<DamageMarkerWidget, DamageMarkerData>(MarkerLayers.DamageStatus)
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    int _LastDamage;
    double _ShownUntil;

    /// <summary>Metres above the unit's origin.</summary>
    public float Height { get; init; }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _LastDamage = 0;
        _ShownUntil = 0;
        _SignalBus.Subscribe<LastTakenDamageSignal>(OnDamage, this);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _SignalBus.UnSubscribeFromAll(this);
        base.CleanUpView(world, entity);
    }

    // A unit holds a widget only while it has a number to show.
    protected override bool IsShown() => App.Clock.GameTime < _ShownUntil && IsBeforeCamera;

    protected override void RefreshData(DamageMarkerData data)
    {
        data.WorldPosition = Transform.Position + Vectors.Up * Height;
        data.DamageAmount = _LastDamage;
        _LastDamage = 0;
    }

    void OnDamage(LastTakenDamageSignal signal)
    {
        if (signal.TargetGameId != GameId || signal.Damage < 1)
            return;
        _LastDamage = (int)signal.Damage;
        _ShownUntil = App.Clock.GameTime + DamageMarkerWidget.HideDelay + DamageMarkerWidget.FadeSeconds;
    }
}

/// <summary>The sum of a series of hits. It leaps in with the first, swells at each after a pause, and fades after the last.</summary>
public sealed class DamageMarkerWidget : MarkerWidget<DamageMarkerData>
{
    public const float HideDelay = 3, FadeSeconds = 0.4f;

    const float UpDamageDelay = 0.25f, SettleSeconds = 0.25f;

    static readonly Vector2 _MaxScale = new(2), _UpDamageScale = new(1.2f);

    /// <summary>Above the plate of a ship that is aimed at.</summary>
    const float Lift = 78;

    Text _Number = null!;
    UIScaleInterpolator _Scale = null!;
    UIInterpolatorAnimator _Leap = null!;
    CanvasGroup _Group = null!;
    float _SinceHit;

    public int Damage { get; private set; }

    protected override void OnCreated()
    {
        _Group = this.Add(new CanvasGroup { BlocksPointer = false });
        _Number = this.Label("", TextStyle.Figure(30) with { Raked = true }, Palette.Warn).At(Anchor.Center, 0, Lift);
        _Number.Rim = Rim.Hard;
        _Scale = new UIScaleInterpolator();
        _Number.DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = SettleSeconds, Curve = Curve.EaseOut(), UnscaledDeltaTime = false }, _Scale);
        _Leap = _Number.Add(new UIInterpolatorAnimator { PlayOnEnable = false });
    }

    protected override void OnEnabled() => Damage = 0;

    protected override void HandleData(DamageMarkerData data)
    {
        _SinceHit += App.Clock.DeltaTime;
        if (data.DamageAmount > 0)
            Add(data.DamageAmount);

        _Group.Alpha = Damage > 0 ? Maths.InverseLerp(HideDelay + FadeSeconds, HideDelay, _SinceHit) : 0;
    }

    void Add(int amount)
    {
        if (Damage == 0 || _SinceHit >= UpDamageDelay)
        {
            _Scale.StartScale = Damage == 0 ? _MaxScale : _UpDamageScale;
            _Leap.Play();
        }

        _SinceHit = 0;
        Damage += amount;
        _Number.Literal = Damage.ToSpacedString();
    }
}
