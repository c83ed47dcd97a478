using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;
using VantorDI;

namespace TamberLib.State.Commands;

/// <summary>The commands that an earlier run left in the log because it ended before the backend had accepted them.</summary>
public static class UnsentCommands
{
    /// <summary>
    /// Applies those commands to the backend's profile. If only the definitions have changed, past purchases keep the prices that were
    /// shown, and the backend accepts the log as it is. Otherwise the commands are run and logged again under the current rules. A log that
    /// does not continue this profile is dropped.
    /// </summary>
    public static UserProfile CatchUp(UserProfile accepted, IStorage storage, Definitions defs, SharedConfig versions, IFeature? features)
    {
        if (ProfileAfterOtherDefinitions(accepted, storage, versions) is { } profile)
        {
            storage.RemoveCommandsRange(storage.FirstCommandSerial, accepted.CommandSerialNumber);
            return profile;
        }

        var batch = new CommandBatch
        {
            commandsList = [.. storage.GetAllCommands().Where(IsUnsent).Select(stored => stored.ToCommand())],
            SharedLogicCrc = versions.SharedLogicCrc,
            DefinitionsVersion = versions.DefinitionsVersion,
        };
        var logic = batch.commandsList.Count > 0 && IsOwnLog() ? Replay(accepted, batch, defs, features) : null;
        storage.InTransaction(() =>
        {
            storage.RemoveCommandsRange(storage.FirstCommandSerial, storage.LastCommandSerial);
            foreach (var command in logic is null ? [] : batch.ToStored(logic.GetStateControlHash()))
                storage.AddCommand(command);
        });
        return logic is null ? accepted : Serializer.Deserialize<UserProfile>(logic.SerializedState);

        bool IsUnsent(StoredCommand command) => command.SerialNumber > accepted.CommandSerialNumber;

        bool IsOwnLog() => LocalProfile.LoadOrCreate(storage, Guid.Empty).UserId.SequenceEqual(accepted.UserId);
    }

    /// <summary>
    /// The device's own profile, if the unsent commands lead to it from the accepted one and some ran under other definitions.
    /// </summary>
    static UserProfile? ProfileAfterOtherDefinitions(UserProfile accepted, IStorage storage, SharedConfig versions)
    {
        var unsent = storage.GetAllCommands().FindAll(command => command.SerialNumber > accepted.CommandSerialNumber);
        if (unsent.TrueForAll(command => command.DefinitionsVersion == versions.DefinitionsVersion)
            || unsent.Exists(command => command.SharedLogicCrc != versions.SharedLogicCrc)
            || unsent.Count != unsent[^1].SerialNumber - accepted.CommandSerialNumber)
        {
            return null;
        }

        var own = LocalProfile.LoadOrCreate(storage, Guid.Empty);
        return own.CommandSerialNumber == unsent[^1].SerialNumber && own.UserId.SequenceEqual(accepted.UserId) ? own : null;
    }

    static ISharedLogic? Replay(UserProfile accepted, CommandBatch batch, Definitions defs, IFeature? features)
    {
        try
        {
            var replay = new CommandReplay(Serializer.Serialize(accepted), defs, features);
            replay.Run(batch.commandsList);
            return replay.Logic;
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            Log.Warning(
                $"{batch.commandsList.Count} unsent commands do not fit the backend's profile and are dropped: {exception.Message}");
            return null;
        }
    }
}
