using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Core;

namespace Zeph.Hud;

/// <summary>A service that feeds a part of the battle's screen. It listens and works each frame for as long as the world lives.</summary>
public abstract class HudService : ILoadableService, IUnloadableService
{
    [Dependency] protected readonly SignalBus SignalBus = null!;
    [Dependency] protected readonly World World = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    bool _IsLoaded;

    /// <summary>The unit that obeys the player, or the null entity.</summary>
    protected Entity Controlled => World.First<LocalPlayerControlTag>();

    public void Load()
    {
        _IsLoaded = true;
        _VantorEventProvider.OnUpdate += Update;
        _VantorEventProvider.OnLateUpdate += LateUpdate;
        Listen<WorldDisposeSignal>(_ => Unload());
        OnLoad();
    }

    public void Unload()
    {
        if (!_IsLoaded)
            return;
        _IsLoaded = false;
        _VantorEventProvider.OnUpdate -= Update;
        _VantorEventProvider.OnLateUpdate -= LateUpdate;
        SignalBus.UnSubscribeFromAll(this);
        OnUnload();
    }

    protected void Listen<TSignal>(Action<TSignal> handler) => SignalBus.Subscribe(handler, this);

    protected virtual void OnLoad() { }

    /// <summary>Runs once, and the battle's scene may be gone by then.</summary>
    protected virtual void OnUnload() { }

    protected virtual void Update() { }

    /// <summary>After the simulation and the camera, for what must lie exactly on the picture.</summary>
    protected virtual void LateUpdate() { }
}
