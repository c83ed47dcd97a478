namespace Vantor.Behaviour;

/// <summary>
/// A behaviour tree with its own nodes and blackboard. Tasks run only inside <see cref="Tick"/>, and a tree whose root has ended starts
/// again on the next tick.
/// </summary>
public sealed class Tree
{
    readonly List<Node> _Nodes = [];
    SeededRandom _Random;

    internal Tree(string path) => Path = path;

    /// <summary>The path of its file in the content, without extension.</summary>
    public string Path { get; }

    public Blackboard Blackboard { get; } = new();

    public Node Root { get; internal set; } = null!;

    /// <summary>All nodes in the order of the files, including those of sub-trees.</summary>
    public IReadOnlyList<Node> Nodes => _Nodes;

    /// <summary>The random numbers of its tasks, seeded by the owner of the tree.</summary>
    public ref SeededRandom Random => ref _Random;

    public bool IsStarted { get; private set; }

    /// <summary>A new tree from a file of the content, such as "BehaviourTrees/BotAI_BT".</summary>
    /// <exception cref="ContentException">The file is missing or has a fault.</exception>
    public static Tree Load(string path) => TreeReader.Read(path, file => Resources.Require<TextAsset>(file).Text);

    public void Start() => IsStarted = true;

    /// <summary>Interrupts the running nodes; ticks do nothing until the next start.</summary>
    public void Stop()
    {
        IsStarted = false;
        Root.Interrupt();
    }

    public void Restart()
    {
        Stop();
        Start();
    }

    public void Tick()
    {
        if (IsStarted)
            Root.Tick();
    }

    internal void Add(Node node)
    {
        node.Tree = this;
        _Nodes.Add(node);
    }
}
