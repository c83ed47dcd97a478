using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Interpolators;
using Zeph.Core;

namespace Zeph.Markers.Status;

public sealed class DamageMarkerData : UnitMarkerData
{
    /// <summary>The damage since the widget last asked.</summary>
    public float DamageAmount;

    public uint GameId;
    public bool IsShip;
}

/// <summary>Hands the damage that the local player does to a unit to its widget, each hit once.</summary>
public sealed class DamageMarkerProvider() : UnitMarkerProvider<DamageMarkerWidget, DamageMarkerData>(MarkerLayers.DamageStatus)
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    float _LastDamage;
    double _ShownUntil;

    public bool IsShip { get; init; }

    /// <summary>The number does not follow an enemy out of sight: a fire that burns on would betray where she goes.</summary>
    bool FollowsUnit => _VisionService.IsEntityVisible(Entity);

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

    /// <summary>A unit has a widget only while it has a number to show.</summary>
    protected override bool IsShown() =>
        App.Clock.GameTime < _ShownUntil && (FollowsUnit ? IsBeforeCamera : LiesBeforeCamera(Data.WorldPosition));

    protected override void RefreshData(DamageMarkerData data)
    {
        if (FollowsUnit)
            base.RefreshData(data);
        data.DamageAmount = _LastDamage;
        data.GameId = GameId;
        data.IsShip = IsShip;
        _LastDamage = 0;
    }

    void OnDamage(LastTakenDamageSignal signal)
    {
        if (signal.TargetGameId != GameId || signal.Damage < 1)
            return;

        // Nothing else keeps the place up to date while the player looks elsewhere.
        if (FollowsUnit || App.Clock.GameTime >= _ShownUntil)
            base.RefreshData(Data);
        _LastDamage = signal.Damage;
        _ShownUntil = App.Clock.GameTime + DamageMarkerWidget.HideDelay + DamageMarkerWidget.FadeSeconds;
    }
}

/// <summary>The sum of a series of hits. It leaps in with the first, swells at each after a pause, and fades after the last.</summary>
public sealed class DamageMarkerWidget : UnitMarkerWidget<DamageMarkerData>, ICaption
{
    public const float HideDelay = 3, FadeSeconds = 0.4f;

    const float UpDamageDelay = 0.25f, SettleSeconds = 0.25f;

    static readonly Vector2 _MaxScale = new(2), _UpDamageScale = new(1.2f);

    const float FontSize = 30, RowHeight = 34;

    /// <summary>Two numbers that touch would read as one.</summary>
    const float Gap = 28;

    /// <summary>Above the plate of a ship that is aimed at.</summary>
    const float Lift = 61;

    Text _Number = null!;
    UIScaleInterpolator _Scale = null!;
    UIInterpolatorAnimator _Leap = null!;
    CanvasGroup _Group = null!;
    CaptionStack? _Stack;
    bool _IsOfShip;
    float _SinceHit, _Sum;
    int _Written;

    /// <summary>Cut only here: the lightest guns do less than 2 a round.</summary>
    public int Damage => (int)_Sum;

    public RectTransform Body => _Number.RectTransform;

    public Rect Place
    {
        get
        {
            float width = _Number.PreferredWidth + Gap;
            return new Rect(-width / 2, Frame.Y / 2 + Lift, width, RowHeight);
        }
    }

    public Vector2 Frame { get; private set; }
    public Vector2 Aside { get; set; }

    public (CaptionKind Kind, float Distance, uint GameId) Rank { get; private set; }
    int ICaption.Amount => Damage;

    /// <summary>Over a squadron one sum says more than a column of numbers.</summary>
    public bool CanSpeakFor(ICaption other) => !_IsOfShip && other is DamageMarkerWidget { _IsOfShip: false };

    public void ShowSum(int amount)
    {
        if (amount != _Written)
            _Number.Literal = amount.ToSpacedString();
        _Written = amount;
    }

    protected override void OnCreated()
    {
        _Group = this.Add(new CanvasGroup { BlocksPointer = false });
        _Number = this.Label("", TextStyle.Figure(FontSize) with { Raked = true }, Palette.Warn)
            .At(Anchor.Center, 0, 0, Anchor.Bottom);
        _Number.Rim = Rim.Hard;
        _Scale = new UIScaleInterpolator();
        _Number.DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = SettleSeconds, Curve = Curve.EaseOut(), UnscaledDeltaTime = false }, _Scale);
        _Leap = _Number.Add(new UIInterpolatorAnimator { PlayOnEnable = false });
    }

    protected override void OnEnabled()
    {
        _Sum = 0;
        Aside = default;
        Body.Shown(true);
        _Stack = CaptionStack.Of(this);
        _Stack?.Captions.Add(this);
    }

    protected override void OnDisabled() => _Stack?.Captions.Remove(this);

    protected override void HandleData(DamageMarkerData data)
    {
        _IsOfShip = data.IsShip;
        Rank = (CaptionKind.Damage, 0, data.GameId);
        Frame = FrameOf(data);
        _SinceHit += App.Clock.DeltaTime;
        if (data.DamageAmount > 0)
            Add(data.DamageAmount);

        _Group.Alpha = Damage > 0 ? Maths.InverseLerp(HideDelay + FadeSeconds, HideDelay, _SinceHit) : 0;
    }

    void Add(float amount)
    {
        if (Damage == 0 || _SinceHit >= UpDamageDelay)
        {
            _Scale.StartScale = Damage == 0 ? _MaxScale : _UpDamageScale;
            _Leap.Play();
        }

        _SinceHit = 0;
        _Sum += amount;
    }
}
