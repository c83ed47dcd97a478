namespace TamberLib.Backend;

/// <summary>Posts requests to the backend, one at a time.</summary>
[NotBuilt]
public sealed class RequestQueue
{
    public bool IsFrozen { get; set; }
}
