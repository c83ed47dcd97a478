using Quill.Backend;
using TamberLib;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;

namespace Quill.Tests;

public sealed class StateComparisonTests
{
    [Fact]
    public void It_names_what_differs_and_stays_short_whatever_a_game_sends()
    {
        using var player = new TestPlayer();
        SharedLogicCommand.NicknameModule.SetUsername("Marlinspike", userAction: true);
        SharedLogicCommand.TutorialModule.CompleteTutorial(new string('"', 1_000_000));
        var games = Serializer.Deserialize<UserProfile>(player.Logic.SerializedState);
        games.ModulesDict["NicknameModule"] = Serializer.Serialize(new string('"', 1_000_000));

        var (commands, client, server) = StateComparison.Compare(
            player.Logic, SharedLogicCommand.CommandProcessor.RAMBuffer.commandsList, Serializer.Serialize(games));

        Assert.Contains("NicknameModule_SetUsername", commands);
        Assert.StartsWith("NicknameModule \"", client);
        Assert.Contains("Marlinspike", server);
        Assert.All([commands, client, server], text => Assert.InRange(text!.Length, 1, 20_000));
    }
}
