/*
 * Feeds a ControlGroupController with the battle signals of the local player's units: spawns add
 * buttons, deaths and removals take them away. A click returns through TakeControl, which only
 * fires an intention signal. The mark moves to the new unit later, when
 * ChangeCameraTargetFinishSignal arrives.
 */
using Quill.Signals;
using Zeph.Net;

namespace Zeph.Hud.Groups;

/// <summary>Lets the player pass control between their ship and their squadrons.</summary>
public sealed class ControlGroupsUIService : HudService
{
    [Dependency] readonly BattleControlGroupPanelSettings _Panel = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly Container _Container = null!;

    ControlGroupController _Groups = null!;

    protected override void OnLoad()
    {
        _Groups = new ControlGroupController(_Panel, TakeControl);
        // The container did not build the controller, so its services stay null until this call,
        // and the handlers below need them.
        _Container.Inject(_Groups);
        Listen<SpawnSignal>(OnSpawn);
        Listen<DeadSignal>(dead => _Groups.TryRemoveControlButton(dead.GameId, force: false));
        Listen<RemoveControlGroupSignal>(signal => _Groups.TryRemoveControlButton(signal.GameId, force: true));
        Listen<ChangeCameraTargetFinishSignal>(signal => _Groups.TrySetOn(signal.GameIdToControl));
    }

    protected override void Update() => _Groups.Update();

    void OnSpawn(SpawnSignal spawn)
    {
        if (_PlayerIdsService.IsLocal(spawn.ShortPlayerId))
            _Groups.TryAddControlButton(spawn.GameId, spawn.ItemId);
    }

    void TakeControl(uint unitId) => SignalBus.FireSignal(new ChangeControlIntentionSignal(unitId));
}
