using Quill.Tasks;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.SaveSystem;
using TamberLib.Toolbox.Components;

namespace Zeph.Online.Backend;

/// <summary>Opens the save store, and registers the request queue, the shared clock and the command processor.</summary>
public sealed class BackendInitialization : AutoCompletedTask
{
    public const string BackendOverrideKey = "BackendOverride";

    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        var app = App.Current;
        if (_Session.Server is { } server)
            _ConnectionSettings.Join(server);
        _ConnectionSettings.BackendUrl = app.Preferences.GetString(BackendOverrideKey) ?? _ConnectionSettings.BackendUrl;

        var coder = new MessageCoder(_ConnectionSettings.AuthKey);
        _Container.RegisterInstance(app.Clock)
            .RegisterInstance(coder)
            .RegisterInstance(OpenStorage(app, coder))
            .RegisterSingleton<DefinitionsUpdater>()
            .RegisterSingleton<RequestQueue>()
            .RegisterCustom<IPlayerIdProvider>(() => _Container.Resolve<RequestQueue>())
            .RegisterCustom<IRequestQueue>(() => _Container.Resolve<RequestQueue>())
            .RegisterSingleton<NetworkState>()
            .RegisterCustom<INetworkState>(() => _Container.Resolve<NetworkState>())
            .RegisterSingleton<PlayerProfileClient>()
            .RegisterSingleton<SharedTime>()
            .RegisterSingleton<CommandProcessor>();

        if (_ConnectionSettings.UseLocalState)
            _Container.RegisterInstance<IInternetReachability>(new InternetReachabilityStub());
        else
            _Container.RegisterSingleton<IInternetReachability, InternetReachabilityBackendTcpPing>();

        // Created now, so that it receives the response to the login.
        _Container.RegisterInstance<ITimeProvider>(_Container.Require<SharedTime>());
    }

    IStorage OpenStorage(App app, MessageCoder coder)
    {
        var storage = new SqliteStorage(Directory.CreateDirectory(_Session.SaveFolder).FullName, coder);
        var keeper = new SceneObject(nameof(IStorage));
        keeper.KeepAcrossScenes();
        keeper.Add<DisposableHandler>().Content = storage;

        if (_Session.Server is null)
            new LegacySave(app.Data.Path, app.Preferences).MigrateTo(storage);
        return storage;
    }
}
