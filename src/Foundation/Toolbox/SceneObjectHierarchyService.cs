namespace Quill.Toolbox;

/// <summary>
/// Puts objects that services create into named folders, under a root that outlives scenes or one that is destroyed with its scene.
/// </summary>
public class SceneObjectHierarchyService
{
    HierarchyContainer? _GlobalHierarchyRoot;
    HierarchyContainer? _SceneHierarchyRoot;

    public T Create<T>(Func<T> factory, string? path, bool persistent = false) where T : IHierarchyItem
    {
        var root = persistent
            ? GetOrCreate(ref _GlobalHierarchyRoot, "GlobalHierarchyRoot", persistent)
            : GetOrCreate(ref _SceneHierarchyRoot, "SceneHierarchyRoot", persistent);
        var folder = root.GetOrCreate(path);
        var item = factory();
        folder.Attach(item);
        return item;
    }

    /// <summary>Forgets the scene's root without destroying it, so that the next item gets a new one in the active scene.</summary>
    public void CleanSceneRoot() => _SceneHierarchyRoot = null;

    static HierarchyContainer GetOrCreate(ref HierarchyContainer? root, string name, bool persistent)
    {
        if (root is not { Destroyed: false })
            root = new HierarchyContainer(name, persistent);
        return root;
    }
}
