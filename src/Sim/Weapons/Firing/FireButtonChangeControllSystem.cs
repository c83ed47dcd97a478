/*
 * Turns the TransitionToSquadron flag, which StartShootingSystem raises once per press, into a
 * ChangeControlIntentionSignal for a squadron member. The launcher's game id leads to its
 * squadrons, and these to their members.
 */
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Weapons.Firing;

/// <summary>The fire button on a launcher whose squadron is out hands the player the first living member of that squadron.</summary>
public sealed class FireButtonChangeControllSystem : EntitySystem
{
    static readonly Query _Launchers = Query.All<PawnLauncher, ShootingStatusData, GameEntityId, LocalTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly HealthService? _HealthService;

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            ref var status = ref World.Get<ShootingStatusData>(launcher);
            if (!status.TransitionToSquadron)
                continue;

            // Cleared before the search, so a press that finds nobody alive is dropped instead of
            // being tried again in each frame.
            status.TransitionToSquadron = false;
            if (FirstLivingMember(World.Get<GameEntityId>(launcher).Id) is { } member)
                _SignalBus.FireSignal(new ChangeControlIntentionSignal(member));
        }
    }

    /// <summary>
    /// Takes the first match in the order in which the service lists squadrons and members. Null if
    /// either service is absent or nobody is alive, and then no signal is sent.
    /// </summary>
    uint? FirstLivingMember(uint launcherId)
    {
        if (_SquadronInfoService is null || _HealthService is null)
            return null;

        foreach (uint squadron in _SquadronInfoService.GetSquadronsForLauncher(launcherId))
        {
            foreach (uint member in _SquadronInfoService.GetSquadronParticipants(squadron))
            {
                if (_HealthService.IsAlive(member))
                    return member;
            }
        }

        return null;
    }
}
