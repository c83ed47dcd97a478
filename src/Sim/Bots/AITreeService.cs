using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>Keeps a tree for each bot of a battle. They are read when the first battle needs them, not while the port loads.</summary>
public sealed class AITreeService
{
    public const string PATH_TO_BOT_AI = "BehaviourTrees/BotAI_BT";
    public const int POOL_SIZE = 9;

    readonly Queue<Tree> _Pool = [];
    int _Made;

    /// <summary>A stopped tree whose variables are as its files declare them; null when all are in use.</summary>
    public Tree? Pop()
    {
        if (_Pool.TryDequeue(out var tree))
            return tree;
        if (_Made < POOL_SIZE)
        {
            _Made++;
            return Tree.Load(PATH_TO_BOT_AI);
        }

        Log.Error("Need to spawn more behavior trees");
        return null;
    }

    public void Push(Tree tree)
    {
        tree.Stop();
        tree.Blackboard.Reset();
        _Pool.Enqueue(tree);
    }
}
