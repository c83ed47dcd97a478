using Quill.Services;
using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>Keeps a tree ready for each bot of a battle. They are read once, so a fault in their files shows at the start.</summary>
public sealed class AITreeService : ILoadableService
{
    public const string PATH_TO_BOT_AI = "BehaviourTrees/BotAI_BT";
    public const int POOL_SIZE = 9;

    readonly Queue<Tree> _Pool = [];

    public void Load()
    {
        while (_Pool.Count < POOL_SIZE)
            _Pool.Enqueue(Tree.Load(PATH_TO_BOT_AI));
    }

    /// <summary>A stopped tree whose variables are as its files declare them; null when all are in use.</summary>
    public Tree? Pop()
    {
        if (_Pool.TryDequeue(out var tree))
            return tree;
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
