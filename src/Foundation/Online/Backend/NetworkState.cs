using TamberLib.Remote.Backend;
using VantorDI;

namespace TamberLib.Online.Backend;

/// <summary>Whether the backend is within reach: from its first good answer until requests begin to fail.</summary>
/// <remarks>The device is not asked whether it has a network: a server on the same machine needs none.</remarks>
public sealed class NetworkState : INetworkState, IDependent
{
    [Dependency] readonly RequestQueue _RequestQueue = null!;

    public event Action? OnOffline, OnOnline;

    public bool IsOfflineMode { get; private set; } = true;

    public void OnInjected()
    {
        _RequestQueue.OnConnectionProblem += _ => Set(offline: true);
        _RequestQueue.OnConnectionWarning += _ => Set(offline: true);
        _RequestQueue.OnComplete += (_, _) => Set(offline: false);
    }

    void Set(bool offline)
    {
        if (IsOfflineMode == offline)
            return;
        IsOfflineMode = offline;
        (offline ? OnOffline : OnOnline)?.Invoke();
    }
}
