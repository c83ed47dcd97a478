using Zeph.Toolbox;

namespace Zeph.Weapons.Launching;

/// <summary>Launches torpedoes as a spread, from left to right, around where the sector crosshair pointed at the first of them.</summary>
public sealed class UnguidedTorpedoLauncherShootSystem : EntitySystem
{
    /// <summary>A smaller salvo keeps off the edges of its spread, or it would pass on both sides of the target.</summary>
    const int MinSalvoForEdges = 3;

    /// <summary>
    /// The level of a calm sea, whatever wave is lifting the target just now: at that of a trough they would pass under a light hull.
    /// </summary>
    const float RunningHeight = 0;

    static readonly Query _Tubes = Muzzles.Shooting.And<UnguidedTorpedoLauncherTag, TargetData, ShootSectorData, SectorRestrictionData>();

    protected override void OnUpdate()
    {
        foreach (var tubes in World.Each(_Tubes))
        {
            var loaded = World.Get<WeaponMagasinData>(tubes);
            if (!World.HasMuzzle(tubes) || World.SpendRound(tubes) is not { } shot)
                continue;

            var pawn = World.CarrierOf(tubes);
            var crosshair = World.SectorCrosshairOf(pawn);
            ref var fan = ref World.Get<ShootSectorData>(tubes);
            if (fan.CurrentSectorDirection == Vector3.Zero)
                fan.CurrentSectorDirection = crosshair.Direction;

            float angle = FanAngle(fan.SectorRange, loaded, World.Get<SectorRestrictionData>(tubes));
            World.RecordShot(tubes, new UnguidedTorpedoShootData
            {
                Position = shot.Position,
                Rotation = shot.Rotation.ToEulerRad(),
                ShootTimestamp = shot.Timestamp,
                ProjectileId = shot.ProjectileId,
                Direction = Rotations.AngleAxis(angle, Vectors.Up).Rotate(fan.CurrentSectorDirection),
                RootPosition = World.Get<TransformViewData>(pawn).Position,
                RootOffset = crosshair.TargetOffset,
                Height = RunningHeight,
            });
        }
    }

    /// <summary>Degrees from the middle of the spread; the launchers of one sector take its places in turn.</summary>
    /// <param name="magazine">As it was before this torpedo left.</param>
    internal static float FanAngle(float width, WeaponMagasinData magazine, SectorRestrictionData sector)
    {
        int launchers = Math.Max(sector.WeaponInSector, 1);
        int salvo = magazine.MagasinSize * launchers;
        int place = (magazine.MagasinSize - magazine.CurrentMagasin) * launchers + sector.IndexInSector;
        float share = salvo >= MinSalvoForEdges ? place / (salvo - 1f) : (place + 1) / (salvo + 1f);
        return (share - 0.5f) * width;
    }
}
