namespace Quill.Room.States;

/// <summary>One state of a room's state machine.</summary>
public abstract class StateBase
{
    [Dependency] protected readonly IStateService StateService = null!;

    public bool Initialized { get; private set; }

    /// <summary>Initialises the state when it is entered for the first time.</summary>
    public void TryInitialize()
    {
        if (Initialized)
            return;

        Initialized = true;
        Initialize();
    }

    public virtual void StateEnabled() { }
    public virtual void StateDisabled() { }

    /// <summary>Whether the state is ready to be left.</summary>
    public abstract bool CheckConditions();

    protected virtual void Initialize() { }
}
