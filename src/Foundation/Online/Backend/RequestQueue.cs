using TamberLib.Backend;

namespace TamberLib.Online.Backend;

/// <summary>Posts requests to the backend, one at a time.</summary>
[NotBuilt]
public class RequestQueue
{
    public bool IsFrozen { get; set; }

    /// <summary>The completion is called only for a good answer, and so never in offline play, the only kind there is so far.</summary>
    public virtual void SendRequest(string method, Request header, Action<Response, DataCollection> onComplete) =>
        Log.Warning("Send request is not allowed in offline mode");
}
