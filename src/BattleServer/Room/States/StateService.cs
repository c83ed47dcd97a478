namespace Quill.Room.States;

/// <summary>A state machine as its states see it.</summary>
public interface IStateService
{
    StateBase? CurrentState { get; }

    /// <summary>Goes on to the next state if the updated one is current and its conditions are met.</summary>
    void CheckCurrentStateConditions<TNext>(StateBase updatedState, TNext nextState) where TNext : StateBase;
}

/// <summary>A room service that is in one state at a time and reports it in the snapshot.</summary>
public abstract class StateService<TState, TSnapshot> : IService, IStateService, ISnapshotDataProvider<TSnapshot> where TState : StateBase
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    public StateBase? CurrentState { get; private set; }
    public abstract TSnapshot SnapshotData { get; }

    protected abstract TState FirstState { get; }

    public virtual void Initialize() => ChangeState(FirstState);

    public void CheckCurrentStateConditions<TNext>(StateBase updatedState, TNext nextState) where TNext : StateBase
    {
        if (updatedState == CurrentState && updatedState.CheckConditions())
            ChangeState(nextState);
    }

    void ChangeState<TNext>(TNext state) where TNext : StateBase
    {
        _Container.Inject(state);
        state.TryInitialize();
        CurrentState?.StateDisabled();
        CurrentState = state;
        state.StateEnabled();
        _SignalBus.FireSignal(new StateChangedSignal<TNext>(state));
    }
}
