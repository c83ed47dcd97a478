using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>A task that sets itself up for each unit that its tree serves, right after it has got its services.</summary>
public interface IInitActionTask
{
    void Init();
}

/// <summary>The only way by which the tasks of a tree get services, and give them back.</summary>
public static class ThicketExtension
{
    /// <param name="id">Of the player or pawn that the tree serves; its dice follow from it.</param>
    public static void BuildUp(this Tree tree, Container container, uint id)
    {
        tree.Random = container.Require<AIService>().DiceOf(id);
        foreach (var node in tree.Nodes)
        {
            container.Inject(node);
            (node as IInitActionTask)?.Init();
        }
    }

    /// <summary>Stops the tree and empties its tasks' dependency fields: a kept tree must not keep a whole battle alive.</summary>
    public static void Clean(this Tree tree)
    {
        tree.Stop();
        var empty = new Container { IgnoreResolveErrors = true };
        foreach (var node in tree.Nodes)
        {
            (node as IDisposable)?.Dispose();
            empty.Inject(node);
        }
    }
}
