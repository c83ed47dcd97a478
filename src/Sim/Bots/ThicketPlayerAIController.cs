/*
 * Drives one bot with a behaviour tree: Init obtains and starts it, Update ticks it, and Dispose
 * cleans it and gives it up. Two overridable methods decide where the tree comes from and where it
 * goes, so the tutorial variant changes only those. Without a tree, Update and Dispose do nothing.
 */
using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>Plays one bot that this client owns, with a tree from the pool.</summary>
public class ThicketPlayerAIController : IAIController, IDisposable
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly AITreeService _AITreeService = null!;

    public ThicketPlayerAIController() => ContainerHolder.Container.Inject(this);

    public byte ShortPlayerID { get; private set; }

    public Tree? Tree { get; private set; }

    public void Init(byte botShortPlayerId)
    {
        Tree = GetBehaviourTree();
        if (Tree is null)
            return;
        ShortPlayerID = botShortPlayerId;
        // Set before the tree is built and started, so that nodes can read the id in both steps.
        Tree.Blackboard.Set(BlackboardConstants.IdAIData, new IdAIData { ShortPlayerId = botShortPlayerId });
        Tree.BuildUp(_Container, botShortPlayerId);
        Tree.Start();
    }

    public void Update() => Tree?.Tick();

    public void Restart() { }

    public void Dispose()
    {
        if (Tree is null)
            return;
        Tree.Clean();
        FreeBehaviourTree(Tree);
        // Cleared so that a second Dispose cannot push the same tree to the pool twice.
        Tree = null;
    }

    protected virtual Tree? GetBehaviourTree() => _AITreeService.Pop();

    protected virtual void FreeBehaviourTree(Tree tree) => _AITreeService.Push(tree);
}

/// <summary>Plays a bot of the first lesson.</summary>
public sealed class TutorialThicketPlayerAIController : ThicketPlayerAIController
{
    public const string PATH_TO_BOT_AI = "BehaviourTrees/TutorialBotAI_BT";

    protected override Tree GetBehaviourTree() => Tree.Load(PATH_TO_BOT_AI);

    /// <summary>
    /// This tree was loaded by path and not popped, so it stays out of the pool that other bots
    /// draw from.
    /// </summary>
    protected override void FreeBehaviourTree(Tree tree) { }
}
