using TamberLib.State.Commands;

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

/// <summary>Knows which lessons the player has finished.</summary>
public sealed class TutorialModule(ISharedLogic logic) : SharedLogicModule<TutorialModuleState>(logic)
{
    public const string StartShipTutorialId = "StartShipTutorial";
    public const string FirstBattleTutorialId = "FirstBattleTutorial";
    public const string FirstTutorialId = "FirstTutorial";
    public const string EquipItemTutorialId = "EquipItemTutorial";
    public const string RookiePathTutorialId = "RookiePathTutorialId";

    /// <summary>The stage of the rookie path that its lesson covers, and the challenge that ends the lesson.</summary>
    public const string StageOfLesson = "group_start_to_t2ship", BuyShipChallenge = "quest_0_3";

    /// <summary>
    /// The challenges that the rookie path's lesson completes for the player. A backend does not let the game force any others.
    /// </summary>
    public static IReadOnlyList<string> RewardChallenges { get; } = ["quest_0_0", "quest_0_1"];

    public bool IsTutorialComplete(string tutorialId) => State.Tutorials.GetValueOrDefault(tutorialId) is { Complete: true };

    [SharedCommand]
    public void CompleteTutorial(string tutorialId) => State.Tutorials[tutorialId] = new TutorialData { Complete = true };
}
