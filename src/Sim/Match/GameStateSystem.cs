using Quill.Protocol.Snapshots;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Match;

/// <summary>Mirrors the phase of the match as a tag, so that systems can wait for a phase in the frame table.</summary>
public sealed class GameStateSystem : EntitySystem, IDependent
{
    static readonly Dictionary<GameState, Type> _TagsOfStates = new()
    {
        [GameState.WaitingForPlayers] = typeof(GameWaitForPlayersTag),
        [GameState.Preparation] = typeof(GamePreparationTag),
        [GameState.InProgress] = typeof(GameInProgressTag),
        [GameState.Finished] = typeof(GameFinishedTag),
    };

    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly SignalBus? _SignalBus;

    GameState _CurrentGameState;

    public void OnInjected()
    {
        Enter(_GameStateService.CurrentGameState);
        _SignalBus!.Subscribe<StateChangedSignal>(signal => Enter(signal.NewState), this);
    }

    protected override void OnCreate() => World.Add(Self, new ReferenceEntityData { Reference = World.Create() });

    protected override void OnDestroy() => _SignalBus?.UnSubscribeFromAll(this);

    void Enter(GameState state)
    {
        var bearer = World.Get<ReferenceEntityData>(Self).Reference;
        if (_TagsOfStates.TryGetValue(_CurrentGameState, out var old))
            World.Remove(bearer, old);
        if (_TagsOfStates.TryGetValue(state, out var tag))
            World.Add(bearer, tag);
        _CurrentGameState = state;
    }
}
