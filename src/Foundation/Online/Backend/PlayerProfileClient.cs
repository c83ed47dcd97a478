using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;

namespace Zeph.Online.Backend;

/// <summary>
/// Requests public profiles from the backend. A refused request stops the game, so the callbacks are called only after success.
/// </summary>
public sealed class PlayerProfileClient
{
    [Dependency] readonly IRequestQueue _RequestQueue = null!;

    public event Action<ProfileDTO[]>? OnProfilesUpdated;

    /// <summary>Players whom the backend does not know are missing from the result.</summary>
    public void Get(IReadOnlyList<Guid> playerIds, Action<ProfileDTO[]> callback)
    {
        byte[] ids = [.. playerIds.SelectMany(id => id.ToByteArray())];
        SendMessage("PlayerProfile_Get", ProfileCalls.Get, Serializer.Serialize(ids), async: playerIds.Count > 1, answer =>
        {
            ProfileDTO[] profiles = [.. Serializer.Deserialize<ProfileDTO?[]?>(answer.Data!)?.OfType<ProfileDTO>() ?? []];
            callback(profiles);
            OnProfilesUpdated?.Invoke(profiles);
        });
    }

    /// <summary>For the profiles of this game's bots.</summary>
    [UnusedByGame]
    public void Put(ProfileDTO[] profiles, Action callback) =>
        SendMessage("PlayerProfile_Put", ProfileCalls.Put, Serializer.Serialize(profiles), async: true, _ => callback());

    void SendMessage(string method, int type, byte[] data, bool async, Action<DataCollection> callback) => _RequestQueue.SendRequest(
        method, new Request { PlayerProfile = new TypedApiCall { Type = type, Data = data } }, (_, answer) => callback(answer),
        async: async);
}
