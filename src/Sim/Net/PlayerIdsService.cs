using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Zeph.Online.Backend;

namespace Zeph.Net;

/// <summary>Maps player ids to the short ids of a battle and back. Without a room there is only the local player, as 0.</summary>
public sealed class PlayerIdsService : ILoadableService, ISnapshotDataUpdateReceiver<List<PlayerLoadingStatusSnapshot>>
{
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly PlayerConfigs? _PlayerConfigs;

    readonly Dictionary<string, byte> _FullToShort = [];
    readonly Dictionary<byte, string> _ShortToFull = [];

    /// <summary>Who has loaded, with the time of the snapshot that says so.</summary>
    public event Action<List<PlayerLoadingStatusSnapshot>, int>? OnSnapshotReceived;

    public string LocalPlayerId { get; private set; } = "";
    public byte LocalShortPlayerId { get; private set; }

    /// <summary>Numbers the players as the room does: in the order of its list, bots included.</summary>
    public void Load()
    {
        LocalPlayerId = _AccountInfoService.PlayerId;
        foreach (var (index, id) in (_PlayerConfigs?.Players.ConvertAll(player => player.Id) ?? [LocalPlayerId]).Index())
            Add(id, (byte)index);
    }

    /// <summary>A player who is not in the list becomes known with the first snapshot that gives their short id.</summary>
    public void ReceiveSnapshotDataUpdate(List<PlayerLoadingStatusSnapshot> data, int timestamp)
    {
        OnSnapshotReceived?.Invoke(data, timestamp);
        foreach (var player in data)
        {
            if (player is { Id: { } id, ShortPlayerId: { } shortId } && !_FullToShort.ContainsKey(id))
            {
                Log.Info($"Add new palyer {id} timestamp: {timestamp}");
                Add(id, shortId);
            }
        }
    }

    public byte GetShortId(string playerId) => _FullToShort.TryGetValue(playerId, out byte shortId)
        ? shortId
        : throw new ArgumentException($"The battle has no player {playerId}.");

    public string GetId(byte shortId) =>
        _ShortToFull.GetValueOrDefault(shortId) ?? throw new ArgumentException($"The battle has no player {shortId}.");

    public bool IsLocal(byte shortPlayerId) => shortPlayerId == LocalShortPlayerId;

    public bool IsLocal(string playerId) => playerId == LocalPlayerId;

    void Add(string playerId, byte shortId)
    {
        _FullToShort[playerId] = shortId;
        _ShortToFull[shortId] = playerId;
        if (IsLocal(playerId))
            LocalShortPlayerId = shortId;
    }
}
