/*
 * Forwards loads to Resources and turns templates into scene objects. Both LoadResourceOnScene
 * overloads differ only in how they place the new root, and pass that step to Spawn, which checks
 * the result. The async versions go through SpawnLater, which waits for a background load and then
 * runs the matching synchronous method.
 */
namespace Quill.Hosting;

/// <summary>Reads through <see cref="Resources"/> and stores nothing itself.</summary>
public class ResourceLoaderService : IResourceLoaderService
{
    public T? LoadResource<T>(string fullPath) where T : class => Resources.Load<T>(fullPath);

    /// <summary>
    /// Load takes its type as a generic argument, so it is bound at run time. The lookup by name
    /// alone needs Load to have a single public overload, and an exception inside it arrives
    /// wrapped in a TargetInvocationException.
    /// </summary>
    public object? LoadResource(string path, Type type) =>
        typeof(Resources).GetMethod(nameof(Resources.Load))!.MakeGenericMethod(type).Invoke(null, [path]);

    public T[] LoadAllResources<T>(string path) where T : class => [.. Resources.LoadAll<T>(path)];

    public void LoadResourceAsync<T>(string fullPath, Action<T?>? callback) where T : class
    {
        var loading = Resources.LoadInBackground<T>(fullPath);
        loading.Then(() => callback?.Invoke(loading.Result));
    }

    public T? LoadResourceOnScene<T>(string fullPath, Transform? parent = null, bool worldPositionStays = false) where T : class =>
        Spawn<T>(fullPath, template =>
        {
            var root = template.BuildDetached();
            root.SetParent(parent?.Object, worldPositionStays);
            return root;
        });

    public T? LoadResourceOnScene<T>(string fullPath, Vector3 position, Quaternion rotation, Transform? parent = null) where T : class =>
        Spawn<T>(fullPath, template => template.Instantiate(position, rotation, parent?.Object));

    public void LoadResourceOnSceneAsync<T>(
        string fullPath, Action<T?>? callback, Transform? parent = null, bool worldPositionStays = false) where T : class =>
        SpawnLater(fullPath, parent, () => LoadResourceOnScene<T>(fullPath, parent, worldPositionStays), callback);

    public void LoadResourceOnSceneAsync<T>(
        string fullPath, Action<T?>? callback, Vector3 position, Quaternion rotation, Transform? parent = null) where T : class =>
        SpawnLater(fullPath, parent, () => LoadResourceOnScene<T>(fullPath, position, rotation, parent), callback);

    static T? Spawn<T>(string fullPath, Func<Template, SceneObject> instantiate) where T : class
    {
        if (Resources.Load<Template>(fullPath) is { } template)
        {
            var root = instantiate(template);
            // T may be the root object itself or a component on it.
            if ((root as T ?? root.Get<T>()) is { } wanted)
                return wanted;
            // The new instance has no T, so it is removed rather than left in the scene. This case
            // then shares the log message for a missing template.
            root.DestroyNow();
        }

        Log.Error("prefab to spawn is null " + fullPath);
        return null;
    }

    void SpawnLater<T>(string fullPath, Transform? parent, Func<T?> spawn, Action<T?>? callback) where T : class =>
        LoadResourceAsync<Template>(fullPath, _ =>
        {
            // Checked only now because the parent can be destroyed during the load. A parent that
            // was null from the start still spawns.
            var instance = parent is { IsDestroyed: true } ? null : spawn();
            callback?.Invoke(instance);
        });
}
