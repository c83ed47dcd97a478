using TamberLib.Serialization;

namespace TamberLib.State.Modules;

/// <summary>A module as the shared logic sees it.</summary>
public interface ISharedLogicModule
{
    byte[] SerializedState { get; set; }

    /// <summary>A deep copy of the state.</summary>
    object RawState { get; }

    /// <summary>Modules with a higher value get their state and are loaded earlier; equal ones are ordered by name.</summary>
    int MakeDefaultStatePriority { get; }

    /// <summary>Gives the module the state of a new player. Also called in a running game when the account is reset.</summary>
    void MakeDefaultState();

    void OnDependenciesResolved();
}

/// <summary>A module with work to do once all modules have their states.</summary>
public interface ILoadableModule
{
    void Load();
}

/// <summary>
/// The owner of one part of the player's state, with the rules that change it. Every class derived from this is created once for each
/// shared logic, and its name is the key of its state in saved profiles: renaming it loses that state.
/// </summary>
/// <remarks>
/// Rules take time from <see cref="CommandTimestamp"/> and chance from the state, so that a backend gets the same results.
/// </remarks>
public abstract class SharedLogicModule<T>(ISharedLogic logic) : ISharedLogicModule where T : class, new()
{
    /// <summary>The live record, which commands change in place.</summary>
    public T State = null!;

    public ISharedLogic SharedLogic => logic;

    /// <summary>The container for the module's dependencies.</summary>
    public Container Container { get; set; } = logic.Container;

    public IScheduledActionCaller ScheduledActionCaller => logic;

    public IOrderedScheduledActionCaller OrderedScheduledActionCaller => logic;

    public ISerializer Serializer => logic.Serializer;

    public DateTime CommandTimestamp => logic.CommandTimestamp;

    public virtual byte[] SerializedState
    {
        get => Serializer.Serialize(State);
        set => State = Serializer.Deserialize<T>(value) ?? throw new InvalidDataException($"{GetType().Name} has no state.");
    }

    public virtual object RawState => CloneMessagePackObject(State);

    public virtual int MakeDefaultStatePriority => 1;

    public virtual void MakeDefaultState() => State = new T();

    public virtual void OnDependenciesResolved() { }

    public TValue CloneMessagePackObject<TValue>(TValue value) => Serializer.Deserialize<TValue>(Serializer.Serialize(value));

    /// <summary>Reports something that should not happen, such as an owned item without a definition.</summary>
    [UnusedByGame]
    public void Log(string message) => logic.Log(message);
}
