using Vantor.Drawing;

namespace Zeph.Crosshairs.Kinds;

/// <summary>A gun's sight: scales to judge the lead by, a ring as wide as its shots scatter, and a mark for each turret.</summary>
class TurretBaseCrosshair : Crosshair
{
    const float MinSpreadDiameter = 18, SpreadDamping = 5;

    /// <summary>
    /// The distance from the middle at which a turret's mark has faded out, when the turret is a quarter turn off its aim. It is short of
    /// the words on both sides.
    /// </summary>
    const float MarkReach = 100, QuarterTurn = 90;

    const float FirstMarkY = -92, MarkSpacing = 15;

    readonly Hairs _Scales;
    readonly Ring _Spread;
    readonly List<Icon> _TurretViews = [];
    float? _SpreadDiameter;

    public TurretBaseCrosshair(IElement parent) : base(parent)
    {
        _Scales = Hairs.Of(this,
        [
            .. Hairs.Scale(Vector2.UnitX, start: 26, step: 18),
            .. Hairs.Scale(-Vector2.UnitX, start: 26, step: 18),
            .. Hairs.Scale(-Vector2.UnitY, start: 22, step: 15),
        ]);
        Hairs.Dot(this);
        _Spread = RimmedRing(this, MinSpreadDiameter, thickness: 1.5f);
    }

    /// <summary>The ring is in the middle unless a subclass moves it.</summary>
    protected IElement SpreadRing => _Spread;

    public override void Enable(bool isShown)
    {
        base.Enable(isShown);
        _SpreadDiameter = null;
    }

    public override void Update(SightFace face, Camera camera, float seconds)
    {
        _Scales.Color = TintOf(face);
        ShowSpread(face, camera, seconds);
        ShowTurrets(face.Turrets);
    }

    void ShowSpread(SightFace face, Camera camera, float seconds)
    {
        float unitsARadian = RectTransform.Size.Y / 2 / camera.HalfView;
        float wanted = Maths.AtLeast(2 * face.Spread * unitsARadian, MinSpreadDiameter);
        _SpreadDiameter = Maths.Lerp(_SpreadDiameter ?? wanted, wanted, seconds * SpreadDamping);
        _Spread.Shown(face.Spread > 0).Sized(_SpreadDiameter.Value);
        _Spread.Color = face.Weapon.TriggerKey is null ? TintOf(face) : Palette.Signal;
    }

    void ShowTurrets(List<TurretFace> turrets)
    {
        while (_TurretViews.Count < turrets.Count)
            _TurretViews.Add(this.Icon("triangle", 17).Rimmed(Rim.Hard));

        for (int index = 0; index < _TurretViews.Count; index++)
        {
            var mark = _TurretViews[index].Shown(index < turrets.Count);
            if (index >= turrets.Count)
                continue;

            float off = turrets[index].Degrees / QuarterTurn;
            mark.At(Anchor.Center, off * MarkReach, FirstMarkY - index * MarkSpacing);
            mark.Color = ColorOf(turrets[index]).WithAlpha(Maths.Clamp01(1 - MathF.Abs(off)));
        }
    }

    static Color ColorOf(TurretFace turret) => turret switch
    {
        { IsLoaded: false } => Palette.Info,
        { IsAimed: true } => Palette.Signal,
        _ => Color.White,
    };
}

/// <summary>The sight of tubes that must both bear and lock.</summary>
sealed class LockingTurretCrosshair : TurretBaseCrosshair
{
    readonly LockRing _Lock;

    public LockingTurretCrosshair(IElement parent) : base(parent) => _Lock = new LockRing(this);

    /// <summary>A torpedo runs to its target, wherever the sight points.</summary>
    public override bool UseTargetPosition => false;

    public override void Enable(bool isShown)
    {
        base.Enable(isShown);
        _Lock.Restart();
    }

    public override void Update(SightFace face, Camera camera, float seconds)
    {
        base.Update(face, camera, seconds);
        _Lock.Update(face, camera, seconds);
    }
}

/// <summary>A machine gun leads its target automatically, so its ring sits on the target.</summary>
sealed class MachinegunCrosshair : TurretBaseCrosshair
{
    readonly TargetFollower _Follower;

    public MachinegunCrosshair(IElement parent) : base(parent)
    {
        _Follower = new TargetFollower(this);
        Hairs.Spokes(_Follower, from: 11, to: 19).Turned(45);
    }

    public override bool UseTargetPosition => false;

    public override void Enable(bool isShown)
    {
        base.Enable(isShown);
        _Follower.Restart();
    }

    public override void Update(SightFace face, Camera camera, float seconds)
    {
        base.Update(face, camera, seconds);
        _Follower.Follow(face, camera, seconds);
        SpreadRing.RectTransform.AnchoredPosition = _Follower.RectTransform.AnchoredPosition;
    }
}
