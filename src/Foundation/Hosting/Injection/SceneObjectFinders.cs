namespace VantorDI;

/// <summary>Finds the scene object at a path, or throws a <see cref="ContainerException"/>.</summary>
public interface IVantorSceneObjectFinder
{
    SceneObject Find(string path);
}

/// <summary>Follows paths like "/Root/Panel/*/Button": a leading slash starts at a root, and * is the first active child.</summary>
public sealed class VantorMaskFinder : IVantorSceneObjectFinder
{
    public const string PathSeparator = "/";
    public const string AnyActiveMask = "*";

    public SceneObject Find(string path)
    {
        var fromRoot = path.StartsWith(PathSeparator, StringComparison.Ordinal);
        var pieces = (fromRoot ? path[1..] : path).Split(PathSeparator);
        if (pieces.Contains(""))
            throw new ContainerException("Invalid path: " + path);
        if (pieces[0] == AnyActiveMask)
            throw new ContainerException($"Path can't start with symbol \"{AnyActiveMask}\"!");

        var current = App.Current.Stage.Objects()
            .FirstOrDefault(start => start.Name == pieces[0] && !(fromRoot && start.Parent is not null))
            ?? throw NotFound((fromRoot ? PathSeparator : "") + pieces[0]);
        foreach (var piece in pieces.Skip(1))
        {
            current = (piece == AnyActiveMask ? current.Children.FirstOrDefault(child => child.ActiveInHierarchy) : current.Child(piece))
                ?? throw NotFound($"/{current.Path}/{piece}");
        }

        return current;
    }

    static ContainerException NotFound(string path) => new($"Can't find game object \"{path}\"");
}
