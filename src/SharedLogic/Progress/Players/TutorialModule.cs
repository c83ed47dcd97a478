using MessagePack;
using TamberLib.State.Commands;
using TamberLib.State.Modules;

namespace TamberLib.Progress.Players;

[MessagePackObject]
public sealed class TutorialModuleState
{
    [Key(0)] public SortedMap<TutorialData> Tutorials = [];
}

[MessagePackObject]
public sealed class TutorialData
{
    [Key(0)] public bool Complete;
}

/// <summary>Which lessons the player has behind them.</summary>
public sealed class TutorialModule(ISharedLogic logic) : SharedLogicModule<TutorialModuleState>(logic)
{
    public const string StartShipTutorialId = "StartShipTutorial";
    public const string FirstBattleTutorialId = "FirstBattleTutorial";
    public const string FirstTutorialId = "FirstTutorial";
    public const string EquipItemTutorialId = "EquipItemTutorial";
    public const string RookiePathTutorialId = "RookiePathTutorialId";

    /// <summary>The stage of the rookie path through which its lesson leads, and the challenge with which that ends.</summary>
    public const string StageOfLesson = "group_start_to_t2ship", BuyShipChallenge = "quest_0_3";

    /// <summary>The challenges that the rookie path's lesson completes for the player. A backend lets a game force no others.</summary>
    public static IReadOnlyList<string> RewardChallenges { get; } = ["quest_0_0", "quest_0_1"];

    public bool IsTutorialComplete(string tutorialId) => State.Tutorials.GetValueOrDefault(tutorialId) is { Complete: true };

    [SharedCommand]
    public void CompleteTutorial(string tutorialId) => State.Tutorials[tutorialId] = new TutorialData { Complete = true };
}
