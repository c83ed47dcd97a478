using Zeph.Air;
using Zeph.Hud.Weapons;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Weapons;

namespace Zeph.Crosshairs;

/// <summary>Where one turret points, as the sight shows it.</summary>
/// <param name="Degrees">To the right of its aim.</param>
public readonly record struct TurretFace(float Degrees, bool IsAimed, bool IsLoaded);

/// <summary>All that the crosshair shows of the chosen weapon group in one frame. One instance is reused for every frame.</summary>
public sealed class SightFace
{
    public CrosshairType Type { get; set; }
    public WeaponFace Weapon { get; set; }

    /// <summary>False for mines, which drop wherever their layer goes.</summary>
    public bool IsAimed { get; set; } = true;

    /// <summary>Nothing is loaded that could be fired.</summary>
    public bool IsEmpty { get; set; }

    public bool IsRecharging { get; set; }

    /// <summary>Metres; 0 for launchers of aircraft and landings, and for bombs, which fall as far as height and speed take them.</summary>
    public float MaxRange { get; set; }

    /// <summary>Metres to the point aimed at, and those by which the range is judged: to the target, or without one to the point.</summary>
    public float PointDistance { get; set; }
    public float TargetDistance { get; set; }

    /// <summary>Radians to either side.</summary>
    public float Spread { get; set; }

    /// <summary>From 0 to 1 (locked); null for weapons that need no lock.</summary>
    public float? Lock { get; set; }

    public Entity Target { get; set; }

    /// <summary>The middle of the target; null without one.</summary>
    public Vector3? TargetPosition { get; set; }

    public bool IsOnLandingTask { get; set; }

    /// <summary>The turrets that face into the view.</summary>
    public List<TurretFace> Turrets { get; } = [];

    /// <param name="view">Where the camera looks.</param>
    public void Read(World world, Entity pawn, Entity group, Vector3 view)
    {
        Type = world.Get<CrosshairTypeData>(group).Crosshair;
        Weapon = WeaponFace.Of(world, pawn, group, icon: "");
        IsAimed = !world.Has<NavalMineTag>(world.FirstWeaponOf(group));
        IsOnLandingTask = world.Has<OnLandingTask>(pawn);
        Lock = world.TryGet(group, out WeaponTargetLockData countdown) ? Maths.Clamp01(1 - countdown.TargetLockValue) : null;
        ReadRounds(world, group);
        ReadTarget(world, pawn, group);
        ReadTurrets(world, group, view);
    }

    void ReadRounds(World world, Entity group)
    {
        var sum = world.Get<WeaponGroupData>(group);
        IsRecharging = sum.IsRecharging;

        // Weapons that are launched as a whole count as loaded as long as there is another one left.
        bool isLaunchedWhole = world.Has<VehicleSocketGroup>(group) || Type == CrosshairType.HeavyRocket;
        IsEmpty = !sum.MagazineFilled && !(isLaunchedWhole && sum.HasAmmunition);

        var design = world.Get<WeaponGroupStaticData>(group);
        Spread = Maths.Lerp(design.MinDispersion, design.MaxDispersion, sum.TurretDispersion);
    }

    void ReadTarget(World world, Entity pawn, Entity group)
    {
        world.TryGet(group, out TargetData aim);
        world.TryGet(group, out WeaponRangeData range);
        world.TryGet(aim.Target, out AimRailData rail);
        Target = aim.Target;
        TargetPosition = world.TryGet(aim.Target, out WorldMatrix place) ? place.TransformPoint(rail.LocalMidPoint) : null;
        MaxRange = world.Has<AirbombTag>(world.FirstWeaponOf(group)) ? 0 : range.MaxRange;

        // The group of a torpedo spread has a target but no point; the pawn's sight always has one.
        var point = aim.HasPosition ? aim.TargetPosition : world.Get<TargetData>(pawn).TargetPosition;
        PointDistance = Vector3.Distance(world.PositionOf(pawn), point);
        TargetDistance = world.AimPointOf(group) is { } judged && range.MaxRange > 0
            ? Vector3.Distance(world.PositionOf(group), judged)
            : PointDistance;
    }

    void ReadTurrets(World world, Entity group, Vector3 view)
    {
        Turrets.Clear();
        foreach (var item in world.Buffer<SocketItemElementData>(group))
        {
            var turret = item.Entity;
            if (!world.TryGet(turret, out RotationData traverse)
                || Vector3.Dot(world.Get<WorldMatrix>(traverse.RotationRoot).Forward, view) <= 0)
                continue;

            Turrets.Add(new TurretFace(
                Maths.DeltaAngle(traverse.AimRotationAngle, traverse.CurrentRotationAngle),
                IsAimed: world.Get<AimData>(turret).Aimed,
                IsLoaded: world.Get<WeaponMagasinData>(turret).CurrentMagasin > 0));
        }
    }
}
