namespace Quill.Toolbox;

/// <summary>Something with its own scene object that can be put into a folder, such as a pool.</summary>
public interface IHierarchyItem
{
    Transform Transform { get; }

    void Attach(IHierarchyItem item);
}

/// <summary>A folder: an empty object that holds items and further folders.</summary>
public class HierarchyContainer : IHierarchyItem
{
    readonly Dictionary<string, HierarchyContainer> _ChildContainers = [];

    public HierarchyContainer(string name, bool persistent = false)
    {
        Transform = new SceneObject(name).Transform;
        if (persistent)
            Transform.Object.KeepAcrossScenes();
    }

    public Transform Transform { get; }
    public string Name => Transform.Object.Name;
    public bool Destroyed => Transform.IsDestroyed;

    /// <summary>The item keeps its position in the world.</summary>
    public void Attach(IHierarchyItem item)
    {
        item.Transform.Object.SetParent(Transform.Object, keepWorld: true);
        if (item is HierarchyContainer folder)
            _ChildContainers[folder.Name] = folder;
    }

    /// <summary>The folder at a path like "UI/WindowsSystem"; an empty path is this one.</summary>
    public HierarchyContainer GetOrCreate(string? path) =>
        string.IsNullOrEmpty(path) ? this : path.Split('/').Aggregate(this, (folder, name) => folder.GetOrCreateChild(name));

    public HierarchyContainer GetOrCreateChild(string name)
    {
        if (!_ChildContainers.ContainsKey(name))
            Attach(new HierarchyContainer(name));
        return _ChildContainers[name];
    }
}

/// <summary>An empty object that cannot hold items.</summary>
public class LeafContainer(string name) : IHierarchyItem
{
    public Transform Transform { get; } = new SceneObject(name).Transform;
    public string Name => Transform.Object.Name;
    public bool Destroyed => Transform.IsDestroyed;

    public void Attach(IHierarchyItem item) => throw new NotImplementedException($"'{Name}' is a leaf and takes no items.");
}
