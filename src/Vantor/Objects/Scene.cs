namespace Vantor;

/// <summary>Marks a component that the game wants to know of before anything else in its scene is created.</summary>
public interface ISceneSetting;

public enum SceneLoad
{
    /// <summary>The loaded scenes are destroyed first, and the new one becomes the active one.</summary>
    Alone,

    /// <summary>It joins the loaded ones; the active scene stays.</summary>
    Added,
}

/// <summary>Objects that come and go together.</summary>
public sealed class Scene : IMortal
{
    internal Scene(string name) => Name = name;

    public string Name { get; }
    public IReadOnlyList<SceneObject> Roots => RootList;
    public bool IsDestroyed { get; private set; }

    internal List<SceneObject> RootList { get; } = [];

    public override string ToString() => Name;

    internal void DestroyObjects()
    {
        // What the hooks of the dying make in this scene goes with it.
        while (RootList.Find(root => !root.IsDying) is { } root)
            root.DestroyNow();
        IsDestroyed = true;
    }
}
