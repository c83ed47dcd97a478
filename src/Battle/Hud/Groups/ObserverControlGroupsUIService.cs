/*
 * Keeps the group buttons of whichever ally the camera follows. Spawns of all players are recorded
 * in _Units, because the camera may turn to any of them later and their spawn signals do not come
 * again. When Follow meets a new owner, it empties the controller and fills it again from that
 * list; a click goes straight to the observer service's ChangeTarget.
 */
using Quill.Protocol;
using Quill.Referee.Pawns;
using Quill.Toolbox;
using Zeph.Hud.Observing;
using Zeph.Net;

namespace Zeph.Hud.Groups;

/// <summary>Lets an observer look from one unit of the watched ally to another.</summary>
public sealed class ObserverControlGroupsUIService : HudService
{
    [Dependency] readonly ObserverControlGroupPanelSettings _Panel = null!;
    [Dependency] readonly ObserverDataProviderService _ObserverService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly Container _Container = null!;

    /// <summary>All players' units, in the order in which they spawned.</summary>
    readonly List<SpawnSignal> _Units = [];

    ControlGroupController _Groups = null!;
    /// <summary>
    /// Null until the first foreign unit is followed. No id equals null, so until then spawns are
    /// only recorded.
    /// </summary>
    byte? _ObservedPlayer;

    protected override void OnLoad()
    {
        _Groups = new ControlGroupController(_Panel, _ObserverService.ChangeTarget);
        _Container.Inject(_Groups);
        Listen<SpawnSignal>(OnSpawn);
        Listen<DeadSignal>(OnDead);
        Listen<RemoveControlGroupSignal>(signal => RemoveGroupOf(signal.GameId));
        Listen<ChangeCameraTargetFinishSignal>(signal => Follow(signal.GameIdToControl));
    }

    protected override void Update() => _Groups.Update();

    void OnSpawn(SpawnSignal spawn)
    {
        _Units.Add(spawn);
        if (spawn.ShortPlayerId == _ObservedPlayer)
            _Groups.TryAddControlButton(spawn.GameId, spawn.ItemId);
    }

    void OnDead(DeadSignal dead)
    {
        _Units.RemoveAll(unit => unit.GameId == dead.GameId);
        _Groups.TryRemoveControlButton(dead.GameId, force: false);
    }

    void RemoveGroupOf(uint unitId)
    {
        var members = _SquadronInfoService.IsSquadronMember(unitId)
            ? _SquadronInfoService.GetSquadronParticipants(_SquadronInfoService.GetSquadronGameId(unitId))
            : [unitId];
        // Members left in the list would get their button back when the camera returns to this
        // player.
        _Units.RemoveAll(unit => members.Contains(unit.GameId));
        _Groups.TryRemoveControlButton(unitId, force: true);
    }

    void Follow(uint unitId)
    {
        byte owner = unitId.GetShortPlayerId();
        // Following a local unit changes neither the watched player nor the buttons.
        if (_PlayerIdsService.IsLocal(owner))
            return;
        if (owner != _ObservedPlayer)
        {
            _ObservedPlayer = owner;
            // The previous player's buttons must be free before the new units ask for some.
            _Groups.ForceClear();
            // Units of one squadron share a button, so the earliest one still listed gives it its
            // icon.
            foreach (var unit in _Units.Where(unit => unit.ShortPlayerId == owner))
                _Groups.TryAddControlButton(unit.GameId, unit.ItemId);
        }

        _Groups.TrySetOn(unitId);
    }
}
