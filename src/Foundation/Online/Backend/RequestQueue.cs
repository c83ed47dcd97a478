using System.Globalization;
using TamberLib.Backend;
using TamberLib.SaveSystem;
using VantorDI;

namespace TamberLib.Online.Backend;

/// <summary>Knows who the player is to the backend. It cannot post requests yet, so the game plays with its local profile only.</summary>
[NotBuilt]
public class RequestQueue : IRequestQueue, IPlayerIdProvider
{
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly IStorage _Storage = null!;

    public event Action<Response, DataCollection>? OnComplete { add { } remove { } }

    public event Action<Response, Exception>? OnFailed { add { } remove { } }

    public bool IsFrozen { get; set; }

    public Guid PlayerId
    {
        get => Guid.TryParse(_Storage.GetString(StorageExtensions.PlayerIdKey, ""), out var id) ? id : Guid.Empty;
        set => _Storage.SetString(StorageExtensions.PlayerIdKey, value.ToString());
    }

    public int ShortId
    {
        get => int.TryParse(_Storage.GetString(StorageExtensions.ShortIdKey, ""), CultureInfo.InvariantCulture, out int id) ? id : 0;
        set => _Storage.SetString(StorageExtensions.ShortIdKey, value.ToString(CultureInfo.InvariantCulture));
    }

    public virtual RequestQueueItem? SendRequest(
        string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data = null, byte[]? state = null,
        bool async = false)
    {
        if (!_ConnectionSettings.UseLocalState)
            throw new PlainException("This version cannot talk to a backend: switch useLocalState on in the platform configuration.");
        Log.Warning("Send request is not allowed in offline mode");
        return null;
    }

    public void CancelRequest(RequestQueueItem item) { }
}
