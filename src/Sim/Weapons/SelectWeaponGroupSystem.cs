/*
 * Matches each request to a living local pawn by game id, then switches the pawn's groups and
 * their weapons and stores the choice on the pawn. A request that cannot be met yet simply stays
 * and is tried again next frame; one that was handled is tagged for removal. Signals are collected
 * during the loop and fired once it is over.
 */
using Quill.Protocol.Snapshots;
using Quill.Signals;
using VantorDI;
using Zeph.Contexts;
using Zeph.Match;
using Zeph.Signals;

namespace Zeph.Weapons;

/// <summary>
/// Carries out requests to select a weapon group. One group is in the player's hand; in a battle automatic ones are on beside it.
/// A request waits for its pawn, and in a battle for the start of the match.
/// </summary>
public sealed class SelectWeaponGroupSystem : EntitySystem
{
    const int NoGroup = -1;

    static readonly Query _Pawns = Query.All<GameEntityId, LocalTag, ItemIdData>().None<DeadTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly GameContextInfoService _GameContextInfoService = null!;
    [Dependency] readonly GameStateService? _GameStateService;

    readonly List<SelectSocketGroupSignal> _Signals = [];

    /// <summary>
    /// Without a game state service the state reads as null, which is not InProgress, so a battle
    /// keeps waiting.
    /// </summary>
    bool AwaitsMatch =>
        _GameContextInfoService.CurrentContext is GameContextType.Game && _GameStateService?.CurrentGameState is not GameState.InProgress;

    protected override void OnUpdate()
    {
        _Signals.Clear();
        foreach (var request in World.Each<SelectedWeaponGroupData, TargetGameEntityId>())
        {
            if (FindPawn(World.Get<TargetGameEntityId>(request).Id) is not { } pawn)
                continue;

            if (AwaitsMatch)
            {
                // Until the match starts the pawn holds no group, whatever was requested.
                World.Add(pawn, new SelectedWeaponGroupData { Id = NoGroup });
                continue;
            }

            // A pawn with this tag ignores the choice, yet the request is removed and not kept for
            // later.
            if (!World.Has<PrepareToLoseCameraTargetTag>(pawn))
                Select(pawn, World.Get<SelectedWeaponGroupData>(request).Id);
            World.Add<RemoveTag>(request);
        }

        // Afterwards, so that those who listen find every choice of this frame made.
        foreach (var signal in _Signals)
            _SignalBus.FireSignal(signal);
    }

    Entity? FindPawn(uint gameId)
    {
        foreach (var pawn in World.Each(_Pawns))
        {
            if (World.Get<GameEntityId>(pawn).Id == gameId)
                return pawn;
        }

        return null;
    }

    void Select(Entity pawn, int id)
    {
        var groups = World.TryGetBuffer<SocketGroupElementData>(pawn, out var held) ? held.Select(group => group.Entity).ToList() : [];
        // An unknown id yields a null group: with manual groups 1 and 2, asking for 7 switches
        // both off and stores -1.
        var chosen = groups.Find(group => World.Get<SocketGroupId>(group).Id == id);
        bool isAutomatic = World.Has<AutoFireWeaponTag>(chosen);
        // Outside the menu an automatic group is only switched on; the group in hand, the focus
        // and the stored id stay as they were.
        if (isAutomatic && _GameContextInfoService.CurrentContext is not GameContextType.Menu)
        {
            Switch(chosen, on: true);
            return;
        }

        // An automatic group chosen in the menu also gets here: the manual ones go off and its id
        // is stored, but no signal follows.
        foreach (var group in groups.Where(group => !World.Has<AutoFireWeaponTag>(group)))
            Switch(group, on: group == chosen);
        World.Add(pawn, World.TryGet(chosen, out FocusingData focusing) ? focusing : default);
        World.Add(pawn, new SelectedWeaponGroupData { Id = chosen.IsNull ? NoGroup : id });
        if (!isAutomatic)
            _Signals.Add(new SelectSocketGroupSignal(World.Get<GameEntityId>(pawn).Id, id, chosen));
    }

    void Switch(Entity group, bool on)
    {
        World.Enable<SelectedSocketGroupTag>(group, on);
        foreach (var item in World.Buffer<SocketItemElementData>(group))
        {
            // Items without the tag are passed over, not given one.
            if (World.Has<SelectedWeaponTag>(item.Entity))
                World.Enable<SelectedWeaponTag>(item.Entity, on);
        }
    }
}
