using System.Collections;
using Quill.Toolbox;
using TamberLib.Remote.Backend;
using Vantor.Web;

namespace TamberLib.Online.Backend;

/// <summary>Tells worker threads whether the servers can be reached.</summary>
public interface IInternetReachability
{
    bool HasInternet { get; }

    /// <summary>Blocks for at most this many milliseconds. Must not be called on the game's own thread.</summary>
    bool WaitInternet(int timeout);
}

/// <summary>For a game without servers, which must never be kept waiting for them.</summary>
public sealed class InternetReachabilityStub : IInternetReachability
{
    public bool HasInternet => true;

    public bool WaitInternet(int timeout) => true;
}

/// <summary>Tries to reach the backend every few seconds, from the first request for the result.</summary>
public sealed class InternetReachabilityBackendTcpPing : IInternetReachability, IDependent
{
    const float CheckPeriod = 10;

    static readonly TimeSpan _Timeout = TimeSpan.FromSeconds(3);

    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly ManualResetEventSlim _Reachable = new();
    readonly int _MainThread = Environment.CurrentManagedThreadId;

    public bool HasInternet => _Reachable.IsSet;

    public void OnInjected() => _VantorEventProvider.Start(Ping());

    public bool WaitInternet(int timeout)
    {
        if (Environment.CurrentManagedThreadId != _MainThread)
            return _Reachable.Wait(timeout);
        Log.Error("Can't wait on main thread");
        return false;
    }

    IEnumerator Ping()
    {
        while (true)
        {
            var request = WebRequest.Get(_ConnectionSettings.BackendUrl, _Timeout);
            yield return request;

            // A slow connection is still a connection.
            if (request.Result.Outcome == WebOutcome.Unreachable)
                _Reachable.Reset();
            else
                _Reachable.Set();
            yield return Wait.RealSeconds(CheckPeriod);
        }
    }
}
