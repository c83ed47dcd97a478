using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.Numbers;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;

namespace TamberLib.State.Commands;

/// <summary>The commands that an earlier run left in the log because it ended before the backend had accepted them.</summary>
public static class UnsentCommands
{
    /// <summary>
    /// Moves those commands here, with their profile, from the store that this device used while the same backend had another address. They
    /// stay there if they do not fit and this device has played on without them.
    /// </summary>
    public static void TakeOver(UserProfile accepted, IStorage earlier, IStorage storage)
    {
        bool isOwn = earlier.IsHaveAnyCommands && LastSerialIn(earlier, accepted) > 0;
        if (!isOwn || Fits(accepted, storage))
            return;

        bool isLatest = LastSerialIn(storage, accepted) < earlier.FirstCommandSerial;
        if (!isLatest && !Fits(accepted, earlier))
            return;

        storage.InTransaction(() =>
        {
            Clear(storage);
            earlier.GetAllCommands().ForEach(storage.AddCommand);
            storage.UserProfile = earlier.UserProfile;
        });
        Clear(earlier);
    }

    /// <summary>
    /// Applies those commands to the backend's profile. If only the definitions have changed, past purchases keep the prices that were
    /// shown, and the backend accepts the log as it is. Otherwise the commands are run and logged again under the current rules. A log that
    /// does not continue this profile is dropped.
    /// </summary>
    /// <param name="isDropped">Whether something that the player did on this device may be missing.</param>
    public static UserProfile CatchUp(
        UserProfile accepted, IStorage storage, Definitions defs, SharedConfig versions, IFeature? features, out bool isDropped)
    {
        isDropped = false;
        if (!storage.IsHaveAnyCommands)
            return accepted;

        bool fits = Fits(accepted, storage);
        if (fits && ProfileAfterOtherDefinitions(accepted, storage, versions) is { } profile)
        {
            storage.RemoveCommandsRange(storage.FirstCommandSerial, accepted.CommandSerialNumber);
            return profile;
        }

        var batch = new CommandBatch
        {
            commandsList = UnsentIn(storage, accepted).ConvertAll(stored => stored.ToCommand()),
            SharedLogicCrc = versions.SharedLogicCrc,
            DefinitionsVersion = versions.DefinitionsVersion,
        };
        if (!fits)
            Log.Warning("The unsent commands do not continue the backend's profile and are dropped.");
        var logic = fits ? Replay(accepted, batch, defs, features) : null;
        storage.InTransaction(() =>
        {
            Clear(storage);
            foreach (var command in logic is null ? [] : batch.ToStored(logic.GetStateControlHash()))
                storage.AddCommand(command);
        });
        isDropped = logic is null;
        return logic is null ? accepted : Serializer.Deserialize<UserProfile>(logic.SerializedState);
    }

    /// <summary>
    /// Whether the log in a store continues the accepted profile. Its numbers alone do not tell, since another device that plays as the same
    /// player uses the same ones.
    /// </summary>
    static bool Fits(UserProfile accepted, IStorage storage)
    {
        var log = storage.GetAllCommands();
        if (log is not [var first, ..] || LastSerialIn(storage, accepted) == 0)
            return false;
        return first.SerialNumber == accepted.CommandSerialNumber + 1
            || log.Find(command => command.SerialNumber == accepted.CommandSerialNumber)?.Hash == ControlHashOf(accepted);
    }

    static int ControlHashOf(UserProfile profile) => HashUtils.ComputeHash(Serializer.Serialize(profile.ComparedPart()));

    /// <summary>The number of the last command that the profile in a store contains; 0 if it is not this player's.</summary>
    static int LastSerialIn(IStorage storage, UserProfile player)
    {
        var own = LocalProfile.LoadOrCreate(storage, Guid.Empty);
        return own.UserId.SequenceEqual(player.UserId) ? own.CommandSerialNumber : 0;
    }

    static List<StoredCommand> UnsentIn(IStorage storage, UserProfile accepted) =>
        storage.GetAllCommands().FindAll(command => command.SerialNumber > accepted.CommandSerialNumber);

    static void Clear(IStorage storage) => storage.RemoveCommandsRange(storage.FirstCommandSerial, storage.LastCommandSerial);

    /// <summary>
    /// The device's own profile, if the unsent commands lead to it from the accepted one and some ran under other definitions.
    /// </summary>
    static UserProfile? ProfileAfterOtherDefinitions(UserProfile accepted, IStorage storage, SharedConfig versions)
    {
        var unsent = UnsentIn(storage, accepted);
        if (unsent.TrueForAll(command => command.DefinitionsVersion == versions.DefinitionsVersion)
            || unsent.Exists(command => command.SharedLogicCrc != versions.SharedLogicCrc)
            || unsent.Count != unsent[^1].SerialNumber - accepted.CommandSerialNumber)
        {
            return null;
        }

        var own = LocalProfile.LoadOrCreate(storage, Guid.Empty);
        return own.CommandSerialNumber == unsent[^1].SerialNumber ? own : null;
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
