/*
 * Each mine layer that fires spends a round, and the sea surface sampled at its muzzle, not the
 * muzzle's own height, places the mine.
 */
namespace Zeph.Weapons.Launching;

/// <summary>Lays mines on the wave under the muzzle.</summary>
public sealed class NavalMineLaunchSystem : EntitySystem
{
    /// <summary>
    /// A surface at 3.5 puts the mine at 2, one at -12 puts it at -10.
    /// </summary>
    const float MinDropHeight = -10, MaxDropHeight = 2;

    static readonly Query _Layers = Muzzles.Shooting.And<NavalMineTag>();

    protected override void OnUpdate()
    {
        foreach (var layer in World.Each(_Layers))
        {
            // HasMuzzle is asked first because SpendRound takes the round before it looks for a
            // muzzle.
            if (!World.HasMuzzle(layer) || World.SpendRound(layer) is not { } shot)
                continue;

            var surface = SurfaceUnder(shot.Position);
            World.RecordShot(layer, new NavalMineShootData
            {
                Position = surface.WithY(Maths.Clamp(surface.Y, MinDropHeight, MaxDropHeight)),
                ShootTimestamp = shot.Timestamp,
                ProjectileId = shot.ProjectileId,
            });
        }
    }

    /// <summary>
    /// Without wave data the sea counts as level at 0.
    /// </summary>
    Vector3 SurfaceUnder(Vector3 point) => World.TryGetBuffer<WaveDriver>(World.First<WaveDriver>(), out var waves)
        ? OceanSampling.Sample(waves.Span, World.Singleton<ServerTime>().RoomSeconds, point, OceanSampleOptions.RawPosition).Position
        : point.WithY(0);
}
