using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Services;
using VantorDI;
using Zeph.Online.Backend;

namespace Zeph.Net;

/// <summary>Maps player ids to the short ids of a battle and back. Without a room there is only the local player, as 0.</summary>
public sealed class PlayerIdsService : ILoadableService, ISnapshotDataUpdateReceiver<List<PlayerLoadingStatusSnapshot>>
{
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly PlayerConfigs? _PlayerConfigs;

    List<string> _Ids = [];

    /// <summary>Who has loaded, with the time of the snapshot that says so.</summary>
    public event Action<List<PlayerLoadingStatusSnapshot>, int>? OnSnapshotReceived;

    public string LocalPlayerId { get; private set; } = "";
    public byte LocalShortPlayerId { get; private set; }

    public void Load()
    {
        LocalPlayerId = _AccountInfoService.PlayerId.ToString();
        _Ids = _PlayerConfigs?.Players.ConvertAll(player => player.Id) ?? [LocalPlayerId];
        LocalShortPlayerId = GetShortId(LocalPlayerId);
    }

    public void ReceiveSnapshotDataUpdate(List<PlayerLoadingStatusSnapshot> data, int timestamp) =>
        OnSnapshotReceived?.Invoke(data, timestamp);

    public byte GetShortId(string playerId) =>
        _Ids.IndexOf(playerId) is >= 0 and var index ? (byte)index : throw new ArgumentException($"The battle has no player {playerId}.");

    public string GetId(byte shortId) =>
        _Ids.ElementAtOrDefault(shortId) ?? throw new ArgumentException($"The battle has no player {shortId}.");

    public bool IsLocal(byte shortPlayerId) => shortPlayerId == LocalShortPlayerId;

    public bool IsLocal(string playerId) => playerId == LocalPlayerId;
}
