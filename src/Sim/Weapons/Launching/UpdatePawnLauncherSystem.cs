namespace Zeph.Weapons.Launching;

/// <summary>A launcher counts as activated, and launches no more, for as long as one of its units lives.</summary>
public sealed class UpdatePawnLauncherSystem : EntitySystem
{
    static readonly Query _Launchers = Query.All<PawnLauncher, ShootingStatusData, LaunchedVehicleData>().Any<LocalTag, RemoteTag>()
        .None<AutoFireWeaponTag, LandingLauncher, LandingMotherShipPawnLauncher>();

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            var launched = World.Buffer<LaunchedVehicleData>(launcher);
            launched.RemoveAll(World, static (world, flying) => !world.IsLiving(flying.Entity));

            World.Get<ShootingStatusData>(launcher).IsActivated = !launched.IsEmpty;
        }
    }
}
