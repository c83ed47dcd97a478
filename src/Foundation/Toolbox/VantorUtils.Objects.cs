namespace Quill.Toolbox;

// The children of a scene object.
public static partial class VantorUtils
{
    /// <summary>Destroys the children, at once or after the frame's updates.</summary>
    public static void ClearChildren(this Transform transform, bool immediate = false)
    {
        foreach (var child in transform.Object.Children.ToArray())
        {
            if (immediate)
                child.DestroyNow();
            else
                child.Destroy();
        }
    }

    /// <summary>Iterates by index, so the deactivator must not move the child.</summary>
    [UnusedByGame]
    public static void ClearChildren(this Transform transform, Action<Transform> deactivator) => transform.ForEach(deactivator);

    [UnusedByGame]
    public static void ForEach(this Transform transform, Action<Transform> action)
    {
        var children = transform.Object.Children;
        for (var i = 0; i < children.Count; i++)
            action(children[i].Transform);
    }

    /// <summary>Reverses the order of the children.</summary>
    [UnusedByGame]
    public static void ReparentChildren(this Transform transform, Transform? parent, bool worldPositionStays = true)
    {
        foreach (var child in transform.Object.Children.Reverse())
            child.SetParent(parent?.Object, worldPositionStays);
    }

    /// <summary>Activates the children that match and deactivates all others.</summary>
    [UnusedByGame]
    public static void ActivateChildren(this Transform transform, Func<Transform, bool> predicate) =>
        transform.ForEach(child => child.Object.Active = predicate(child));

    [UnusedByGame]
    public static void ActivateChildren(this Transform transform, string name) =>
        transform.ActivateChildren(child => child.Object.Name == name);
}
