using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>Plays a bot that goes easy on a player in their very first battle.</summary>
[UnusedByGame(Instead = "DifficultyCapService")]
public sealed class FirstBattleThicketPlayerAIController : ThicketPlayerAIController
{
    public const string PATH_TO_BOT_AI = "BehaviourTrees/FirstBattleBotAI_BT";

    protected override Tree GetBehaviourTree() => Tree.Load(PATH_TO_BOT_AI);

    protected override void FreeBehaviourTree(Tree tree) { }
}
