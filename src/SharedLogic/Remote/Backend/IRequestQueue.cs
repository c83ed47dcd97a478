namespace TamberLib.Remote.Backend;

/// <summary>
/// The queue of requests to the backend. It repeats a request until a response arrives, and calls back on the main thread.
/// </summary>
public interface IRequestQueue
{
    /// <summary>Raised for every successful response, before the callback of its request.</summary>
    event Action<Response, DataCollection>? OnComplete;

    /// <summary>Raised for every response that rejects its request.</summary>
    event Action<Response, Exception>? OnFailed;

    /// <summary>After a rejection nothing more is sent until the game restarts.</summary>
    bool IsFrozen { get; }

    /// <param name="onComplete">Called only after a successful response.</param>
    /// <param name="async">Sends the request without waiting for earlier ones.</param>
    /// <returns>Null when the game plays without a backend.</returns>
    RequestQueueItem? SendRequest(
        string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data = null, byte[]? state = null,
        bool async = false);

    void CancelRequest(RequestQueueItem item);
}

/// <summary>One call of the backend.</summary>
public sealed class RequestQueueItem
{
    public required string Method { get; init; }
    public required Request Header { get; init; }
    public required Action<Response, DataCollection> OnComplete { get; init; }
    public byte[]? Data { get; init; }
    public byte[]? State { get; init; }

    /// <summary>A response has arrived, successful or not.</summary>
    public bool Finished { get; set; }
}

/// <summary>Whether the backend can be reached.</summary>
public interface INetworkState
{
    bool IsOfflineMode { get; }
}
