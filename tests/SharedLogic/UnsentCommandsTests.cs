/*
 * Checks what happens to commands that a device has logged but the backend has not confirmed. Play
 * produces a device with its log and a profile for each step, and a test then picks one of these
 * as the backend's accepted state. CatchUp and TakeOver work on the device's storage itself, so
 * the tests read the remaining log from there afterwards.
 */
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;

namespace TamberLib;

public sealed class UnsentCommandsTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void What_the_backend_has_not_accepted_yet_is_added_even_if_its_last_responses_were_lost(int accepted)
    {
        var device = Play("Ahab", "Ishmael", "");

        // The profile ends at command 3 whatever was accepted, and only the rest stays to be sent:
        // with 1 accepted, 2 are left.
        Assert.Equal((3, false, 3 - accepted), CatchUp(device, device.Profiles[accepted]));
    }

    /// <summary>
    /// The device has logged 3 commands. Even when the other one also stands at 3 the log is
    /// dropped, because equal numbers do not mean the same commands.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(4)]
    public void What_another_device_has_played_past_is_dropped_and_reported_whatever_the_numbers_are(int accepted)
    {
        var other = Play("Starbuck", "Stubb", "Flask", "Pip");

        Assert.Equal((accepted, true, 0), CatchUp(Play("Ahab", "Ishmael", "Queequeg"), other.Profiles[accepted]));
    }

    [Theory]
    [InlineData(0, 1, true)]
    [InlineData(0, 2, true)]
    [InlineData(2, 2, false)]
    public void The_log_of_another_address_is_taken_over_unless_this_device_has_played_on_without_it(int playedHere, int accepted, bool taken)
    {
        var earlier = Play("Ahab", "Ishmael");
        var other = Play("Starbuck", "Stubb");
        // This device holds the other player's profile at a chosen step and starts with an empty
        // log.
        var here = new MemoryStorage { UserProfile = Serializer.Serialize(other.Profiles[playedHere]) };

        UnsentCommands.TakeOver(other.Profiles[accepted], earlier.Storage, here);

        // The two logged commands either move over completely or stay where they are.
        Assert.Equal(taken ? (0, 2) : (2, 0), (earlier.Storage.Log.Count, here.Log.Count));
    }

    /// <returns>The last command in the resulting profile, whether something was dropped, and how many commands are left to send.</returns>
    static (int, bool, int) CatchUp(Device device, UserProfile accepted)
    {
        var profile = UnsentCommands.CatchUp(
            accepted, device.Storage, TestPlayer.ShippedDefinitions, new(), features: null, out bool isDropped);
        return (profile.CommandSerialNumber, isDropped, device.Storage.Log.Count);
    }

    /// <summary>A new player is renamed once per frame, while the backend is silent. An empty name deletes the account.</summary>
    static Device Play(params string[] names)
    {
        using var player = new TestPlayer();
        player.Settings.UseLocalState = false;
        // Both settings must be in place before the first command, so that it is logged as unsent.
        player.Settings.EnableOfflineSharedLogic = true;
        // Index 0 is the profile before any command, so an index equals the number of commands
        // played.
        List<UserProfile> profiles = [CurrentProfile()];
        foreach (string name in names)
        {
            if (name.Length > 0)
                SharedLogicCommand.NicknameModule.SetUsername(name, userAction: true);
            else
                SharedLogicCommand.ClearPlayerStatesModule.ClearPlayerStates();
            SharedLogicCommand.CommandProcessor.RunSyncStep();
            profiles.Add(CurrentProfile());
        }

        return new Device(player.Storage, profiles);

        // Each call reads the serialized state into a new object, so later commands cannot change
        // a stored step.
        UserProfile CurrentProfile() => Serializer.Deserialize<UserProfile>(player.Logic.SerializedState);
    }

    /// <param name="Profiles">The profile after each number of commands.</param>
    sealed record Device(MemoryStorage Storage, List<UserProfile> Profiles);
}
