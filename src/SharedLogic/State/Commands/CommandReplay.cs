using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.Tables.Defs;

namespace TamberLib.State.Commands;

/// <summary>Runs commands from elsewhere or from an earlier run on a copy of a profile.</summary>
/// <param name="features">Additional services for the modules.</param>
public sealed class CommandReplay(byte[] profile, Definitions defs, IFeature? features = null)
{
    bool _NeedsRestart;

    public SharedLogicCore Logic { get; private set; } = new(Serializer.Deserialize<UserProfile>(profile), defs, features);

    /// <summary>Skips the commands that the profile already contains.</summary>
    /// <param name="check">Called for each new command before it runs, with its record if this version knows it. Throws to reject the
    /// command.</param>
    /// <exception cref="SharedLogicException">The numbers of the commands have a gap.</exception>
    public void Run(IReadOnlyList<Command> commands, Action<Command, ICommand?>? check = null)
    {
        if (commands.Where((command, i) => command.SerialNumber != commands[0].SerialNumber + i).Any())
            throw new SharedLogicException(SharedLogicException.SharedLogicExceptionType.WRONG_COMMANDS_ORDER, "Wrong commands order.");

        foreach (var command in commands.Where(command => command.SerialNumber > Logic.CommandSerialNumber))
        {
            // After its account was reset, a game accepts no further commands until it has restarted.
            if (_NeedsRestart)
                Logic = new SharedLogicCore(Serializer.Deserialize<UserProfile>(Logic.SerializedState), defs, features);

            var record = Decode(command);
            check?.Invoke(command, record);
            Logic.Process<object>(command);
            Logic.FireEvents();
            _NeedsRestart = record is ClearPlayerStatesModule_ClearPlayerStates;
        }
    }

    ICommand? Decode(Command command)
    {
        var envelope = Serializer.Deserialize<CommandContainer?>(command.SerializedCommandData!);
        return CommandTable.Find(envelope)?.Decode(Logic.Serializer, envelope!.CommandData!);
    }
}
