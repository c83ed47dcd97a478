using Quill.Services;
using Quill.Signals;

namespace Zeph.Audio;

/// <summary>Turns signals into sounds: features only say what has happened, and a director knows how that sounds.</summary>
public abstract class AudioDirectorService : ILoadableService, IUnloadableService
{
    [Dependency] protected readonly SignalBus SignalBus = null!;
    [Dependency] protected readonly AudioService AudioService = null!;

    public void Load() => SubscribeOnSignals();

    public void Unload() => UnsubscribeOnSignals();

    protected abstract void SubscribeOnSignals();

    protected virtual void UnsubscribeOnSignals() => SignalBus.UnSubscribeFromAll(this);

    protected void Listen<TSignal>(Action<TSignal> handler) => SignalBus.Subscribe(handler, this);

    /// <param name="track">The empty name plays nothing.</param>
    protected void PlayOn<TSignal>(Func<TSignal, string> track, bool single) =>
        Listen<TSignal>(signal => AudioService.PlaySound2D(track(signal), single));
}
