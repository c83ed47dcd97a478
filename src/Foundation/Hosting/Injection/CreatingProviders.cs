namespace VantorDI;

/// <summary>Creates a new instance of a template for every request, and returns its root or the component on it.</summary>
public sealed class VantorResourceProvider<T>(string path) : IObjectProvider<T> where T : class
{
    public T? GetObject(Container container)
    {
        var root = Templates.Get(path).Instantiate();
        return root as T ?? root.Get<T>();
    }
}

/// <summary>One component on its own object, created again if that was destroyed. It is injected after its creation hook.</summary>
public sealed class VantorSingletonProvider<T>(bool persistent) : IObjectProvider<T> where T : Component, new()
{
    T? _Instance;

    public T GetObject(Container container)
    {
        if (_Instance.IsAlive())
            return _Instance;

        _Instance = new SceneObject(typeof(T).FullName!).Add<T>();
        if (persistent)
            _Instance.Object.KeepAcrossScenes();
        container.BuildUp(_Instance);
        return _Instance;
    }
}

/// <summary>One component, from a template if a path is given, made at once unless lazy. It is never injected.</summary>
public sealed class VantorSingletonProviderLazyOrNot<T> : IObjectProvider<T> where T : Component, new()
{
    readonly bool _Persistent;
    readonly string? _FullPath;
    T? _Instance;

    public VantorSingletonProviderLazyOrNot(bool persistent = false, bool lazyInit = false, string? fullPath = null)
    {
        _Persistent = persistent;
        _FullPath = fullPath;
        if (!lazyInit)
            _Instance = Create();
    }

    public T GetObject(Container container) => _Instance = _Instance.IfAlive() ?? Create();

    T Create()
    {
        var original = _FullPath is null ? null : Resources.Load<T>(_FullPath);
        if (_FullPath is not null && original is null)
            Log.Warning($"The template '{_FullPath}' gives no {typeof(T).FullName}, so an empty one is made.");

        var component = original?.Instantiate() ?? new SceneObject(typeof(T).FullName!).Add<T>();
        if (_Persistent)
            component.Object.KeepAcrossScenes();
        return component;
    }
}

/// <summary>One injected data asset, read from "Singleton/" and the class's name if that file exists, otherwise empty.</summary>
public sealed class VantorConfigAssetProvider<T> : IObjectProvider<T> where T : DataAsset, new()
{
    T? _Instance;

    public T GetObject(Container container)
    {
        if (_Instance is not null)
            return _Instance;

        var (content, path) = (App.Current.Content, "Singleton/" + typeof(T).Name);
        _Instance = content.Find(path + ContentFiles.DataEnding) is null
            ? new T { AssetName = typeof(T).FullName! }
            : content.Read<T>(path);
        container.BuildUp(_Instance);
        return _Instance;
    }
}

/// <summary>The shared data asset at a path, or an empty one if there is none, loaded at once unless lazy. It is never injected.</summary>
public sealed class VantorConfigAssetProviderLazyOrNot<T>(bool lazyInit = false, string? fullPath = null) : IObjectProvider<T>
    where T : DataAsset, new()
{
    T? _Instance = lazyInit ? null : Load(fullPath);

    public T GetObject(Container container) => _Instance ??= Load(fullPath);

    static T Load(string? path)
    {
        var loaded = path is null ? null : Resources.Load<T>(path);
        if (path is not null && loaded is null)
            Log.Warning($"Cant load config from this path. ConfigAsset instance type of {typeof(T).FullName} is creating.");
        return loaded ?? new T { AssetName = typeof(T).FullName! };
    }
}
