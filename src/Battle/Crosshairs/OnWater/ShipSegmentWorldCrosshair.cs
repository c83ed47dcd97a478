using Vantor.Drawing;
using Zeph.Hud.Weapons;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Crosshairs.OnWater;

/// <summary>For torpedo spreads: the sectors of the tubes, the spread as it would leave, and the one that would meet the target.</summary>
sealed class ShipSegmentWorldCrosshair : IWorldCrosshair
{
    /// <summary>Degrees that are left out of each sector, so that neighbours can be told apart.</summary>
    const float SegmentsOffset = 5;

    /// <summary>The sectors are drawn to this share of the range; only the spreads run its full length.</summary>
    const float SegmentReach = 0.5f;

    /// <summary>Metres by which the marks are below the boat while the camera is under water, so that they are not seen edge-on.</summary>
    const float BelowBoat = 3;

    /// <summary>Shares of the remaining distance per second.</summary>
    const float SinkDamping = 1, ChangeAngleDamping = 6, HintDamping = 6;

    /// <summary>Shares of their lines' opacity. Light adds up fast on a dark sea: more would hide the target and the tracks.</summary>
    const float SegmentFill = 0.035f, AimFill = 0.08f, HintFill = 0.04f;

    readonly SeaMark _Mark;
    readonly List<SectorView> _Segments = [];
    readonly SectorView _Hint, _Aim;
    WeaponRangeData _Range;
    float _CurrentY = SeaMark.Height, _CurrentWeaponAngleRange, _HintHeading, _HintAlpha;

    public ShipSegmentWorldCrosshair(SceneObject parent)
    {
        _Mark = new SeaMark("Torpedo sectors", parent, canBeHidden: true);
        _Hint = new SectorView(_Mark, hasCenterLine: true);
        _Aim = new SectorView(_Mark, hasCenterLine: true);
    }

    public void Enable(bool isShown) => _Mark.Shown(isShown);

    public void Setup(World world, Entity group, Entity pawn)
    {
        _Range = world.Get<WeaponRangeData>(group);
        _Mark.Reach = _Range.MaxRange;
        _CurrentWeaponAngleRange = world.Get<ShootSectorData>(world.FirstWeaponOf(group)).SectorRange;
        _Segments.ForEach(segment => segment.Shown(false));
        if (!world.TryGetBuffer<SectorData>(pawn, out var sectors))
            return;

        while (_Segments.Count < sectors.Count)
            _Segments.Add(new SectorView(_Mark));
        var covered = world.Buffer<SocketItemElementData>(group)
            .Select(tubes => world.Get<SectorRestrictionData>(tubes.Entity).ActiveSectorId);
        foreach (var (index, sector) in sectors.Index())
        {
            var (middle, width) = SectorView.ArcBetween(sector.StartAngle, sector.FinishAngle);
            _Segments[index].Shown(covered.Contains(index)).Turned(middle);
            _Segments[index].SetData(_Range.MinRange, _Range.MaxRange * SegmentReach, width - SegmentsOffset);
        }
    }

    public void Update(World world, Entity group, Entity pawn, Camera camera)
    {
        float seconds = Clock.Current.DeltaTime;
        var ship = world.Get<WorldMatrix>(pawn);
        float heading = ship.Forward.Heading();
        var eye = camera.Transform.Position;
        float height = eye.Y < OceanSampling.GetOceanSample(eye).Position.Y ? ship.Position.Y - BelowBoat : SeaMark.Height;
        _CurrentY = Maths.Lerp(_CurrentY, height, Maths.ApproachShare(SinkDamping, seconds));
        _Mark.Place(ship.Position, heading, _CurrentY);

        int active = world.TryGet(pawn, out CurrentActiveSectorData current) ? current.ActiveSectorId : -1;
        for (int index = 0; index < _Segments.Count; index++)
            _Segments[index].SetColor(HudKit.White(index == active ? 0.55f : 0.3f), SegmentFill);

        var tubes = world.FirstWeaponOf(group);
        float width = world.Get<ShootSectorData>(tubes).SectorRange;
        _CurrentWeaponAngleRange = Maths.Lerp(_CurrentWeaponAngleRange, width, Maths.ApproachShare(ChangeAngleDamping, seconds));

        float aim = world.SectorCrosshairOf(pawn).Direction.Heading();
        Show(_Aim, aim - heading, ColorOf(world, pawn, group), AimFill);

        float? lead = LeadHeading(world, pawn, tubes);
        _HintHeading = Maths.LerpAngle(_HintHeading, lead ?? aim, Maths.ApproachShare(HintDamping, seconds));
        _HintAlpha = Maths.Lerp(_HintAlpha, lead is null ? 0 : 1, Maths.ApproachShare(HintDamping, seconds));
        Show(_Hint, _HintHeading - heading, Palette.Enemy.WithAlpha(0.8f * _HintAlpha), HintFill);
    }

    /// <summary>Loaded tubes have the colour for "go" unless something keeps their torpedoes from hitting.</summary>
    static Color ColorOf(World world, Entity pawn, Entity group) => world.Get<WeaponGroupData>(group) switch
    {
        { Available: false } => Palette.Bad.WithAlpha(0.7f),
        { MagazineFilled: false } or { Fire: true } => HudKit.White(0.35f),
        _ when WeaponFace.Of(world, pawn, group, icon: "").Obstacle is Obstacle.None => Palette.Signal,
        _ => Palette.Warn,
    };

    /// <summary>
    /// The heading at which the spread would meet the target; null without a target, or for one that outruns the torpedoes.
    /// </summary>
    static float? LeadHeading(World world, Entity pawn, Entity tubes)
    {
        var target = world.Get<TargetData>(tubes).Target;
        return world.IsLiving(target) && world.GetTorpedoPrediction(target, tubes) is { } meeting
            ? (meeting - world.PositionOf(pawn)).Heading()
            : null;
    }

    void Show(SectorView fan, float bearing, Color color, float fill)
    {
        fan.Turned(bearing).SetData(_Range.MinRange, _Range.MaxRange, _CurrentWeaponAngleRange);
        fan.SetColor(color, fill);
    }
}
