namespace TamberLib.Remote.Backend;

/// <summary>The road to the backend. It repeats a request until an answer comes, and calls back on the main thread.</summary>
public interface IRequestQueue
{
    /// <summary>Every good answer, before its own request hears of it.</summary>
    event Action<Response, DataCollection>? OnComplete;

    /// <summary>Every answer that refuses its request.</summary>
    event Action<Response, Exception>? OnFailed;

    /// <summary>After a refusal nothing is sent any more in this run.</summary>
    bool IsFrozen { get; }

    /// <param name="onComplete">Called for a good answer only.</param>
    /// <param name="async">Does not wait for the requests before it.</param>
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

    /// <summary>An answer has come, good or bad.</summary>
    public bool Finished { get; set; }
}

/// <summary>Whether the backend can be reached.</summary>
public interface INetworkState
{
    bool IsOfflineMode { get; }
}
