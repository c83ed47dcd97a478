namespace Zeph.Startup;

/// <summary>Short forms for the tasks in the start-up and context lists.</summary>
static class Steps
{
    /// <summary>Registers a service in the current container, creates, injects and loads it.</summary>
    public static Task Service<T>() where T : class, new() => new RegisterAndLoadService<T>();

    /// <inheritdoc cref="Service{T}"/>
    public static Task Service<TKey, T>() where TKey : class where T : class, TKey, new() => new RegisterAndLoadService<TKey, T>();

    /// <summary>Makes a registered service available under a second type.</summary>
    public static Task Map<T, TKey>() where T : class where TKey : class => new MapRegisteredServiceTo<T, TKey>();

    public static Task Call<T>(Action<T> action) where T : class => new GenericServiceTask<T>(action);

    /// <summary>A service that is a component and outlives every scene.</summary>
    public static Task Scriptlet<T>() where T : Component, new() => new RegisterScriptlet<T>(persistent: true);

    /// <summary>An instance of a template that outlives every scene, registered by its component.</summary>
    public static Task Template<T>(string path, bool inject = false) where T : Component =>
        new LoadScriptlet<T>(path, persistent: true, inject);

    /// <summary>Reads a data file at once and registers it. Without a path, this is the file in "Config" named after the class.</summary>
    public static Task Asset<T>(string? path = null, bool inject = false) where T : DataAsset =>
        new LoadConfigAsset<T>(path ?? PathOf<T>(), inject);

    /// <summary>
    /// Reads a data file on a worker thread and registers it. Without a path, this is the file in "Config" named after the class.
    /// </summary>
    public static Task Config<T>(string? path = null) where T : DataAsset =>
        new LoadConfigFromConfigAsset<T, T>(path ?? PathOf<T>(), asset => asset);

    /// <summary>Registers one record out of the data file that is named after it.</summary>
    public static Task Config<TAsset, T>(Func<TAsset, T> select) where TAsset : DataAsset where T : class =>
        new LoadConfigFromConfigAsset<TAsset, T>(PathOf<T>(), select);

    public static Task Signal<T>() where T : new() => new SendSignalTask<T>();

    public static Task Status(string statusId) => new SetLoadingStatusTask(statusId);

    public static Task Skip(int frames) => new SkipFramesTask(frames);

    public static Task Feature(TaskQueue tasks) => new LoadFeature(tasks);

    public static Task Background(TaskQueue tasks) => new LoadFeatureParallel(tasks);

    public static Task Branch(Func<Container, bool> condition, TaskQueue then, TaskQueue otherwise) =>
        new ConditionalTask(condition, then, otherwise);

    static string PathOf<T>() => "Config/" + typeof(T).Name;
}
