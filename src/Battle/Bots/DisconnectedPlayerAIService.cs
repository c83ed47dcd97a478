using Quill.Protocol.Snapshots;
using Quill.Services;
using Zeph.Lifecycle;
using Zeph.Net;

namespace Zeph.Bots;

/// <summary>Leaves the pawns of a player who has lost the connection to their own trees, until the player is back.</summary>
public sealed class DisconnectedPlayerAIService : ILoadableService, IUnloadableService
{
    [Dependency] readonly AIService _AIService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IBotControl _AIControlService = null!;

    /// <summary>Holds every player who has been in the battle at some time.</summary>
    readonly Dictionary<byte, bool> _IsConnected = [];

    public void Load() => _PlayerIdsService.OnSnapshotReceived += ReceiveSnapshotDataUpdate;

    public void Unload() => _PlayerIdsService.OnSnapshotReceived -= ReceiveSnapshotDataUpdate;

    public void ReceiveSnapshotDataUpdate(List<PlayerLoadingStatusSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is { ShortPlayerId: { } player, Loaded: { } isLoaded })
                Follow(player, isLoaded);
        }
    }

    void Follow(byte player, bool isLoaded)
    {
        bool isKnown = _IsConnected.TryGetValue(player, out bool wasLoaded);
        if (isLoaded == wasLoaded)
            return;
        _IsConnected[player] = isLoaded;

        // Beside a captain, the ship's own tree would give her orders too.
        if (!isLoaded && !_AIControlService.IsControlledByLocalPlayer(player))
            _AIService.EnableSimpleAI(player);
        else if (isLoaded && isKnown)
            _AIService.DisableSimpleAI(player);
    }
}
