using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using VantorDI;

namespace TamberLib.State.Commands;

/// <summary>Runs commands that were given elsewhere or earlier on a copy of a profile.</summary>
/// <param name="features">Further services for the modules.</param>
public sealed class CommandReplay(byte[] profile, Definitions defs, IFeature? features = null)
{
    bool _NeedsRestart;

    public SharedLogicCore Logic { get; private set; } = new(Serializer.Deserialize<UserProfile>(profile), defs, features);

    /// <summary>Passes over the commands that the profile has seen.</summary>
    /// <param name="check">Sees each new command before it runs, as a record if this version knows it, and refuses it by throwing.</param>
    /// <exception cref="SharedLogicException">The numbers of the commands have a gap.</exception>
    public void Run(IReadOnlyList<Command> commands, Action<Command, ICommand?>? check = null)
    {
        if (commands.Where((command, i) => command.SerialNumber != commands[0].SerialNumber + i).Any())
            throw new SharedLogicException(SharedLogicException.SharedLogicExceptionType.WRONG_COMMANDS_ORDER, "Wrong commands order.");

        foreach (var command in commands.Where(command => command.SerialNumber > Logic.CommandSerialNumber))
        {
            // A game whose account was reset takes no further command before it has started anew.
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
