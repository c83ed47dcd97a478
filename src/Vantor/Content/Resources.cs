using Vantor.Drawing;

namespace Vantor;

/// <summary>
/// The game's content by path without extension: data records, texts, pictures, sounds, templates. Every caller gets the same object. A
/// template can be loaded as <see cref="Template"/>, or as the root (or a component on it) of a detached original.
/// </summary>
public static class Resources
{
    static readonly Format _Records = new([ContentFiles.DataEnding], (content, path, _) => content.Read(path));

    static readonly Dictionary<Type, Format> _Formats = new()
    {
        [typeof(Sound.SoundClip)] = new([".wav", ".ogg"], (_, _, file) => Sound.SoundClip.Decode(file)),
        [typeof(TextAsset)] = new([".txt"], (_, _, file) => new TextAsset(File.ReadAllText(file))),
        [typeof(Texture)] = new([".png", ".jpg"],
            (_, _, file) => Pictures.Decode(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file))),
    };

    /// <summary>The content at a path. Null if it is missing, of another type or unreadable; the last is logged as an error.</summary>
    public static T? Load<T>(string path) where T : class
    {
        try
        {
            return Find<T>(path);
        }
        catch (PlainException exception)
        {
            Log.Once(LogLevel.Error, exception.Message);
            return null;
        }
    }

    /// <summary>For content that the game cannot run without.</summary>
    /// <exception cref="PlainException">It is missing or broken.</exception>
    public static T Require<T>(string path) where T : class =>
        Find<T>(path) ?? throw new ContentException(ContentFiles.DisplayPath(path), $"there is no such {typeof(T).Name}.");

    /// <summary>All content of a type in a folder and below it, sorted by path.</summary>
    public static IReadOnlyList<T> LoadAll<T>(string folder) where T : class
    {
        var files = FormatOf(typeof(T)).Endings.SelectMany(ending => App.Current.Content.List(folder, ending));
        var templates = MayBeTemplate(typeof(T)) ? Templates.In(folder).Select(template => template.Path) : [];
        return [.. files.Union(templates).Order(StringComparer.Ordinal).Select(Load<T>).OfType<T>()];
    }

    /// <summary>Reads on a worker thread and is done in a later frame, with what <see cref="Load{T}"/> would give.</summary>
    public static Operation<T?> LoadInBackground<T>(string path) where T : class
    {
        var app = App.Current;
        var type = KeyOf<T>(path);
        bool isFile = !MayBeTemplate(type) && !app.LoadedResources.ContainsKey((path, type));
        var loading = new Operation<T?>();
        var reading = app.Workers.Run(() => isFile ? Read(app.Content, path, type) : null);
        reading.Then(() =>
        {
            object? resource = reading.Error is null ? reading.Result : null;
            if (resource is not null)
                app.LoadedResources.TryAdd((path, type), resource);
            loading.Complete(isFile && resource is null ? null : Load<T>(path));
        });
        return loading;
    }

    /// <summary>
    /// From now on the data files of a folder replace those with the same paths. Objects that were already loaded stay as they are.
    /// </summary>
    public static void AddOverlay(string folder)
    {
        var app = App.Current;
        foreach (string path in new ContentFiles(folder).List(""))
            app.LoadedResources.Remove((path, typeof(DataAsset)));
        app.Content = new ContentFiles(folder, app.Content);
    }

    static T? Find<T>(string path) where T : class
    {
        var app = App.Current;
        var type = KeyOf<T>(path);
        if (!app.LoadedResources.TryGetValue((path, type), out object? resource))
        {
            resource = Read(app.Content, path, type);
            if (resource is not null)
                app.LoadedResources[(path, type)] = resource;
        }

        return As<T>(resource);
    }

    /// <summary>The type under which an object is kept, since several objects may share a path.</summary>
    static Type KeyOf<T>(string path)
    {
        if (MayBeTemplate(typeof(T)) && Templates.Find(path) is not null)
            return typeof(T) == typeof(Template) ? typeof(Template) : typeof(SceneObject);
        return _Formats.ContainsKey(typeof(T)) ? typeof(T) : typeof(DataAsset);
    }

    static bool MayBeTemplate(Type type) =>
        type == typeof(Template) || type == typeof(SceneObject) || type.IsInterface || type.IsAssignableTo(typeof(Component));

    static Format FormatOf(Type type) => _Formats.GetValueOrDefault(type, _Records);

    static T? As<T>(object? resource) where T : class => resource as T ?? (resource as SceneObject)?.Get<T>();

    static object? Read(ContentFiles content, string path, Type type)
    {
        try
        {
            if (MayBeTemplate(type))
                return type == typeof(Template) ? Templates.Get(path) : Templates.Get(path).BuildDetached();
            var format = FormatOf(type);
            string? file = format.Endings.Select(ending => content.Find(path + ending)).FirstOrDefault(found => found is not null);
            return file is null ? null : format.Read(content, path, file);
        }
        catch (Exception exception) when (exception is not (PlainException or OutOfMemoryException))
        {
            throw new ContentException(ContentFiles.DisplayPath(path), exception.Message, exception);
        }
    }

    /// <summary>
    /// How files of a type are read. <c>Read</c> gets the folder, the path within it and the file, and may run on any thread.
    /// </summary>
    sealed record Format(string[] Endings, Func<ContentFiles, string, string, object> Read);
}
