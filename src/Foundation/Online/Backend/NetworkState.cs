using TamberLib.Remote.Backend;

namespace TamberLib.Online.Backend;

/// <summary>Whether the backend can be reached: from its first successful response until requests start to fail.</summary>
/// <remarks>Does not check whether the device has a network, because a server on the same machine needs none.</remarks>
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
