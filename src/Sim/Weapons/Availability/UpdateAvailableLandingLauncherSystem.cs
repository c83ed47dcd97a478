using Zeph.Net.Pawns;

namespace Zeph.Weapons.Availability;

/// <summary>Troops can be sent only while they are on board, and from a ramp or a hoist only to a landing point in sight.</summary>
public sealed class UpdateAvailableLandingLauncherSystem : EntitySystem
{
    static readonly Query _Launchers =
        Query.All<GameEntityId, OwnerData, LocalTag>().Any<LandingLauncher, LandingMotherShipPawnLauncher>();

    [Dependency] readonly SquadronService? _SquadronService;

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            bool areOut = _SquadronService?.HasSquadronOnBoard(World.Get<GameEntityId>(launcher).Id) == false;
            World.Mark<TroopsOutTag>(launcher, areOut);
            World.Enable<WeaponAvailableTag>(launcher, !areOut && (!World.Has<LandingLauncher>(launcher) || HasPointInSight(launcher)));
        }
    }

    bool HasPointInSight(Entity launcher) =>
        World.TryGet(World.OwnerOf(launcher), out TargetData aim) && World.Has<LandingPointData>(aim.Target);
}
