using Quill.Protocol.Snapshots;
using Quill.Signals;
using Zeph.Contexts;
using Zeph.Match;
using Zeph.Signals;

namespace Zeph.Weapons.Groups;

/// <summary>
/// Carries out requests to select a weapon group. One group is selected; in a battle the automatic ones are on as well. A request waits for
/// its pawn, and in a battle for the start of the match; of several, the latest counts. The pawns of other clients have selected what they
/// fire or launch.
/// </summary>
public sealed class SelectWeaponGroupSystem : EntitySystem
{
    const int NoGroup = -1;

    static readonly Query _Pawns = Query.All<GameEntityId, ItemIdData, SocketGroupElementData>().None<DeadTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly GameContextInfoService _GameContextInfoService = null!;
    [Dependency] readonly GameStateService? _GameStateService;

    readonly PriorityQueue<Entity, int> _Requests = new();
    readonly List<SelectSocketGroupSignal> _Signals = [];

    bool AwaitsMatch =>
        _GameContextInfoService.CurrentContext is GameContextType.Game && _GameStateService?.CurrentGameState is not GameState.InProgress;

    protected override void OnUpdate()
    {
        _Signals.Clear();
        foreach (var request in World.Each<SelectionOrderData>())
            _Requests.Enqueue(request, World.Get<SelectionOrderData>(request).Order);

        while (_Requests.TryDequeue(out var request, out _))
        {
            var pawn = World.FindAmong(_Pawns, World.Get<TargetGameEntityId>(request).Id);
            if (pawn.IsNull)
                continue;

            if (AwaitsMatch)
            {
                World.Get<SelectedWeaponGroupData>(pawn).Id = NoGroup;
                continue;
            }

            if (!World.Has<PrepareToLoseCameraTargetTag>(pawn))
                Select(pawn, World.Get<SelectedWeaponGroupData>(request).Id);
            World.Add<RemoveTag>(request);
        }

        // Fired afterwards, so that listeners find all selections of this frame made.
        foreach (var signal in _Signals)
            _SignalBus.FireSignal(signal);
    }

    void Select(Entity pawn, int id)
    {
        var chosen = World.GroupOf(pawn, id);
        bool isAutomatic = World.Has<AutoFireWeaponTag>(chosen);
        if (isAutomatic && _GameContextInfoService.CurrentContext is not GameContextType.Menu)
        {
            Switch(chosen, on: true);
            return;
        }

        foreach (var group in World.Buffer<SocketGroupElementData>(pawn))
        {
            if (!World.Has<AutoFireWeaponTag>(group.Entity))
                Switch(group.Entity, on: group.Entity == chosen);
        }

        World.Get<FocusingData>(pawn) = World.TryGet(chosen, out FocusingData focusing) ? focusing : default;
        World.Get<SelectedWeaponGroupData>(pawn).Id = chosen.IsNull ? NoGroup : id;
        if (!isAutomatic)
            _Signals.Add(new SelectSocketGroupSignal(World.Get<GameEntityId>(pawn).Id, id, chosen));
    }

    void Switch(Entity group, bool on)
    {
        World.Enable<SelectedSocketGroupTag>(group, on);
        foreach (var item in World.Buffer<SocketItemElementData>(group))
        {
            if (World.Has<SelectedWeaponTag>(item.Entity))
                World.Enable<SelectedWeaponTag>(item.Entity, on);
        }
    }
}
