using TamberLib.Backend;
using TamberLib.Modules;
using VantorDI;

namespace TamberLib.Commands;

/// <summary>The game's one gate for changes of the player's state: stamps each command with time and number, and runs it at once.</summary>
public sealed class CommandProcessor
{
    [Dependency] readonly ISharedLogic _SharedLogic = null!;
    [Dependency] readonly ITimeProvider _Time = null!;

    bool _CommandInProgress;

    public T? Execute<T>(ICommand command, T? whenRefused = default)
    {
        if (_CommandInProgress)
            throw new InvalidOperationException("You can't call Shared Logic command during execution of another command");

        _CommandInProgress = true;
        var result = _SharedLogic.Process<T>(new Command
        {
            Timestamp = _Time.Now.Ticks,
            SerialNumber = _SharedLogic.CommandSerialNumber + 1,
            SerializedCommandData = CommandTable.Encode(_SharedLogic.Serializer, command),
        });
        _CommandInProgress = false;
        return result;
    }
}
