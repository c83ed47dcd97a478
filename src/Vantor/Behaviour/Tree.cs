namespace Vantor.Behaviour;

/// <summary>
/// A behaviour tree with its own nodes and blackboard. It never runs by itself: only <see cref="Tick"/> runs a task, and a tree
/// whose root has ended begins again on the next one.
/// </summary>
public sealed class Tree
{
    readonly List<Node> _Nodes = [];
    SeededRandom _Random;

    internal Tree(string path) => Path = path;

    /// <summary>Of its file in the content, without ending.</summary>
    public string Path { get; }

    public Blackboard Blackboard { get; } = new();

    public Node Root { get; internal set; } = null!;

    /// <summary>All of them, those of sub-trees included, as they stand in the files.</summary>
    public IReadOnlyList<Node> Nodes => _Nodes;

    /// <summary>The dice of its tasks; whoever runs the tree seeds them.</summary>
    public ref SeededRandom Random => ref _Random;

    public bool IsStarted { get; private set; }

    /// <summary>A new tree from a file of the content, such as "BehaviourTrees/BotAI_BT".</summary>
    /// <exception cref="ContentException">The file is missing or has a fault.</exception>
    public static Tree Load(string path) => TreeReader.Read(path, file => Resources.Require<TextAsset>(file).Text);

    public void Start() => IsStarted = true;

    /// <summary>Interrupts whatever runs; ticks do nothing until the next start.</summary>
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
