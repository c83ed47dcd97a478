namespace VantorDI;

/// <summary>The first active component of its type in the loaded scenes, or nothing.</summary>
public sealed class VantorSearchByTypeProvider<T> : IObjectProvider<T> where T : class
{
    public T? GetObject(Container container) => App.Current.Stage.Find<T>();
}

/// <summary>The object at a path of the <see cref="VantorMaskFinder"/>, its transform, or a component on it.</summary>
public sealed class VantorScenePathProvider<T>(string path) : IObjectProvider<T> where T : class
{
    public T GetObject(Container container)
    {
        var found = new VantorMaskFinder().Find(path);
        return found as T ?? found.Transform as T ?? found.Get<T>()
            ?? throw new ContainerException($"Can't find component \"{typeof(T).FullName}\" of game object \"{path}\"");
    }
}

/// <summary>The first component of its type on an active object with the tag.</summary>
public sealed class VantorSearchByTagProvider<T>(string? tag) : IObjectProvider<T> where T : class
{
    public T GetObject(Container container)
    {
        var tagged = App.Current.Stage.Objects().Where(candidate => tag is not null && candidate.Tag == tag).ToList();
        if (tagged.Count == 0)
            throw new ContainerException($"Can't find game object with tag \"{tag}\"");

        return tagged.Select(candidate => candidate.Get<T>()).FirstOrDefault(component => component is not null)
            ?? throw new ContainerException($"Can't find component \"{typeof(T).FullName}\" of game object with tag \"{tag}\"");
    }
}
