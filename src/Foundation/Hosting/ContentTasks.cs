using Quill.Tasks;

namespace Quill.Hosting;

/// <summary>Registers the data asset at a path, by default "Config/" and the name of its class.</summary>
public class LoadConfigAsset<T>(string path, bool buildUp = false) : AutoCompletedTask where T : class
{
    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;
    [Dependency] readonly Container _Container = null!;

    public LoadConfigAsset(bool buildUp = false) : this("Config/" + typeof(T).Name, buildUp) { }

    protected override void AutoCompletedRun()
    {
        var asset = _ResourceLoaderService.LoadResource<T>(path) ?? throw DataFault.Of(path);
        _Container.RegisterInstance(asset);
        if (buildUp)
            _Container.Inject(asset);
    }
}

/// <summary>Loads a data asset in the background, and registers what a function returns from it for every request.</summary>
public class LoadConfigFromConfigAsset<TConfigAsset, TConfig>(string path, Func<TConfigAsset, TConfig> configProvider) : Task
    where TConfigAsset : class
    where TConfig : class
{
    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;
    [Dependency] readonly Container _Container = null!;

    public override void Run() => _ResourceLoaderService.LoadResourceAsync<TConfigAsset>(path, asset =>
    {
        if (asset is null)
        {
            FailWith(DataFault.Of(path));
            return;
        }

        _Container.RegisterCustom(() => configProvider(asset));
        OnComplete(this);
    });
}

/// <summary>Makes an instance of a template and registers the component on its root.</summary>
public class LoadScriptlet<T>(string path, bool persistent = false, bool buildUp = false) : AutoCompletedTask where T : Component
{
    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        var template = _ResourceLoaderService.LoadResource<Template>(path)
            ?? throw new FileNotFoundException($"There is no template '{path}'.", path);
        var component = template.Instantiate<T>();
        _Container.RegisterInstance(component);
        if (persistent)
            component.Object.KeepAcrossScenes();
        if (buildUp)
            _Container.BuildUp(component);
    }
}

/// <summary>Creates a component on a new object, injects it and registers it.</summary>
public class RegisterScriptlet<TBase, TDerived>(bool persistent = false, Container? overrideContainer = null) : AutoCompletedTask
    where TBase : class
    where TDerived : Component, TBase, new()
{
    [Dependency] readonly Container _Container = null!;

    public Container Container => overrideContainer ?? _Container;

    protected override void AutoCompletedRun() =>
        Container.RegisterVantorSingleton<TBase, TDerived>(persistent: persistent).Require<TBase>();
}

/// <summary>Registers a new component under its own class.</summary>
public class RegisterScriptlet<T>(bool persistent = false, Container? overrideContainer = null)
    : RegisterScriptlet<T, T>(persistent, overrideContainer) where T : Component, new();

static class DataFault
{
    /// <summary>A loader only returns null, so the file is read again to find out what to tell the player.</summary>
    public static FileNotFoundException Of(string path)
    {
        try
        {
            string kind = App.Current.Content.Read(path).GetType().Name;
            string file = ContentFiles.DisplayPath(path + ContentFiles.DataEnding);
            return new FileNotFoundException($"{file}: a {kind} does not belong here", path);
        }
        catch (ContentException fault)
        {
            return new FileNotFoundException(fault.Message, path);
        }
    }
}
