namespace Quill.Hosting;

/// <summary>A resource's folder, with its closing slash, and its name.</summary>
public readonly record struct ResourceAsset(string Path, string Name);

/// <summary>Loads the shipped content, by paths without an ending. Returns null if something is missing or has another type.</summary>
public interface IResourceLoaderService
{
    /// <summary>The shared original: never change it.</summary>
    T? LoadResource<T>(string fullPath) where T : class;

    T? LoadResource<T>(ResourceAsset resourceAsset) where T : class => LoadResource<T>(resourceAsset.Path, resourceAsset.Name);

    T? LoadResource<T>(string path, string name) where T : class => LoadResource<T>(path + name);

    object? LoadResource(string path, Type type);

    T[] LoadAllResources<T>(string path) where T : class;

    /// <summary>Calls back in a later frame.</summary>
    void LoadResourceAsync<T>(string fullPath, Action<T?>? callback) where T : class;

    void LoadResourceAsync<T>(ResourceAsset resourceAsset, Action<T?>? callback) where T : class =>
        LoadResourceAsync(resourceAsset.Path, resourceAsset.Name, callback);

    void LoadResourceAsync<T>(string path, string name, Action<T?>? callback) where T : class => LoadResourceAsync(path + name, callback);

    /// <summary>
    /// Creates a new instance of a template, and returns its root or the component on it. A missing template is logged as an error.
    /// </summary>
    T? LoadResourceOnScene<T>(string fullPath, Transform? parent = null, bool worldPositionStays = false) where T : class;

    T? LoadResourceOnScene<T>(string fullPath, Vector3 position, Quaternion rotation, Transform? parent = null) where T : class;

    /// <summary>Calls back in a later frame, with null if the parent no longer exists by then.</summary>
    void LoadResourceOnSceneAsync<T>(string fullPath, Action<T?>? callback, Transform? parent = null, bool worldPositionStays = false)
        where T : class;

    void LoadResourceOnSceneAsync<T>(string fullPath, Action<T?>? callback, Vector3 position, Quaternion rotation, Transform? parent = null)
        where T : class;
}
