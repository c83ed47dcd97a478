using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Models;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Presentation;

/// <summary>Once every ship of the match has its model, lets go of those that the port alone has used.</summary>
public sealed class GameBundleLoadingObserverService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;

    int _Counter, _WaitCount;

    public void Load()
    {
        _SignalBus.Subscribe<HighResViewRequestSignal>(OnRequest, this);
        _SignalBus.Subscribe<HighResViewInitializedSignal>(OnInitialized, this);
    }

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);

    void OnRequest(HighResViewRequestSignal request)
    {
        _Counter++;
        _WaitCount++;
    }

    void OnInitialized(HighResViewInitializedSignal view)
    {
        _WaitCount--;
        if (_Counter < _MatchmakerMatchInfo.Players.Count || _WaitCount > 0)
            return;
        ModelLibrary.ForgetUnused();
        Unload();
    }
}
