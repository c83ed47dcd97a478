namespace Vantor;

/// <summary>A method that builds a tree of scene objects. Each instance runs it again, so nothing is copied or re-pointed.</summary>
public sealed class Template(string path, Func<SceneObject> build)
{
    public string Path => path;

    /// <summary>The last step of the path.</summary>
    public string Name => path[(path.LastIndexOf('/') + 1)..];

    /// <summary>A whole tree that is in no scene, so none of its components is created: for baking, or to set fields first.</summary>
    /// <exception cref="PlainException">The method failed; the message names the template.</exception>
    public SceneObject BuildDetached()
    {
        SceneObject root;
        try
        {
            root = App.Current.Stage.BuildDetached(build);
        }
        catch (Exception exception)
        {
            // Finding a fault in code takes its stack; a fault in a file is clear from the message.
            if (exception is not PlainException)
                Log.Once($"Template '{path}'", exception);
            throw new PlainException($"Template '{path}': {exception.Message}", exception);
        }

        root.Template = this;
        foreach (var component in root.InExecutionOrder())
            component.Call(Hook.Gather);
        return root;
    }

    /// <summary>A new instance with the local place that the template gives it, under a parent or in the active scene.</summary>
    public SceneObject Instantiate(SceneObject? parent = null)
    {
        var root = BuildDetached();
        root.SetParent(parent);
        return root;
    }

    /// <summary>A new instance that is already at its place in the world when its components are created.</summary>
    public SceneObject Instantiate(Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        var root = BuildDetached();
        root.Transform.LocalPosition = parent?.Transform.InverseTransformPoint(position) ?? position;
        root.Transform.LocalRotation = (parent?.Transform.Rotation.Inverse() ?? Quaternion.Identity) * rotation;
        root.SetParent(parent);
        return root;
    }

    /// <summary>A new instance, by the component that its root must carry.</summary>
    public T Instantiate<T>(SceneObject? parent = null) where T : class
    {
        var root = BuildDetached();
        var component = root.Get<T>() ?? throw new PlainException($"Template '{path}' has no {typeof(T).Name} on its root.");
        root.SetParent(parent);
        return component;
    }

    public override string ToString() => path;
}
