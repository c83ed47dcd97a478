using TamberLib.Serialization;
using TamberLib.State.Commands;

namespace TamberLib.State.Modules;

/// <summary>One player's state with all its modules. Game and backend run the same commands on it and compare a hash.</summary>
public interface ISharedLogic : IScheduledActionCaller, IOrderedScheduledActionCaller
{
    /// <summary>Gives the modules access to each other and to the tables of the definitions.</summary>
    Container Container { get; }

    ISerializer Serializer { get; set; }

    /// <summary>The classes of the modules, by name. These names are the keys of their states in the profile.</summary>
    IReadOnlyList<Type> SerializableModules { get; }

    /// <summary>
    /// The profile as it is saved and sent, with the states that the modules have now. Any thread may read it while no command runs.
    /// </summary>
    byte[] SerializedState { get; }

    Guid PlayerId { get; set; }

    string PlayerName { get; }

    /// <summary>The serial number of the last command applied.</summary>
    int CommandSerialNumber { get; set; }

    uint SharedLogicVersion { get; set; }

    /// <summary>When the running or the last command was given; the year 1 before the first of this run.</summary>
    DateTime CommandTimestamp { get; set; }

    /// <summary>The running command's time. Between commands it is the time that the next one would get.</summary>
    DateTime Now { get; }

    /// <summary>Depends on the states of the modules, but not on the player's id or the number of commands.</summary>
    int GetStateControlHash();

    /// <summary>Runs the next command. Skips one that was already applied, and throws if there is a gap.</summary>
    T? Process<T>(Command command);

    /// <summary>Runs commands with consecutive serial numbers.</summary>
    void ApplyCommands(IReadOnlyList<Command> commands);

    T GetModule<T>() where T : class;

    void ExecuteOrderedScheduledActions();

    void Log(string message);

    string StateInJson();

    string CommandsInJson(IReadOnlyList<Command> commands);

    string GetHumanReadableInfo(string format);
}

public static class SharedLogicExtensions
{
    /// <summary>Delivers the events that the commands so far have scheduled: the plain ones, then the ordered ones.</summary>
    public static void FireEvents(this ISharedLogic logic)
    {
        logic.OnExecuteScheduled?.Invoke();
        logic.ExecuteOrderedScheduledActions();
    }

    /// <summary>The modules in the order in which they get their states and are loaded.</summary>
    public static IEnumerable<ISharedLogicModule> ModulesByPriority(this ISharedLogic logic) => logic.SerializableModules
        .Select(type => (ISharedLogicModule)logic.Container.Resolve(type)!)
        .OrderByDescending(module => module.MakeDefaultStatePriority);
}
