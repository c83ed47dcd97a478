/*
 * Merges two sources, room snapshots and the local spawn and death signals, into one state per
 * player. Both go through Worsen, which only lets a state get worse and stays silent if nothing
 * changes, so the same loss reported twice is announced once. A spawn goes straight to Set and so
 * can restore a player.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Zeph.Core;

namespace Zeph.Match;

/// <summary>For every player: whether their ship is lost, and whether they still have a unit. Only a spawn undoes either.</summary>
public sealed class PlayersGameStatesService
    : ILoadableService, ISnapshotDataUpdateReceiver<List<PlayerGameStateSnapshot>>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly World _World = null!;

    readonly Dictionary<byte, (bool Lose, bool CanPlay)> _PlayersStates = [];
    readonly LivingPawns _LivingPawns = new();

    public void Load()
    {
        _Container.Inject(_LivingPawns);
        _SignalBus.Subscribe<SpawnSignal>(signal => Set(signal.ShortPlayerId, lose: false, canPlay: true), this);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
        _SignalBus.Subscribe<GameEndSignal>(_ => _SignalBus.UnSubscribeFromAll(this), this);
    }

    /// <summary>A player of whom nothing is known yet can play and has not lost.</summary>
    public (bool Lose, bool CanPlay) GetPlayerState(byte shortPlayerId) => _PlayersStates.GetValueOrDefault(shortPlayerId, (false, true));

    public void ReceiveSnapshotDataUpdate(List<PlayerGameStateSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            // The first snapshot of a player is stored without a signal. Missing values mean no
            // loss and able to play at first, and no change later.
            if (entry.ShortPlayerId is { } player && !_PlayersStates.TryAdd(player, (entry.Lose ?? false, entry.CanPlay ?? true)))
                Worsen(player, loses: entry.Lose == true, isOut: entry.CanPlay == false);
        }
    }

    void OnDead(DeadSignal signal)
    {
        if (_PlayersStates.ContainsKey(signal.ShortPlayerId))
            Worsen(signal.ShortPlayerId, _World.Has<MainPawnTag>(signal.Entity), _LivingPawns.IsOut(signal.ShortPlayerId));
    }

    /// <summary>
    /// The player must already have an entry. From (false, true), the loss of the main pawn alone
    /// gives (true, true): lost, but still playing with other units.
    /// </summary>
    void Worsen(byte player, bool loses, bool isOut)
    {
        var (lose, canPlay) = _PlayersStates[player];
        if ((loses && !lose) || (isOut && canPlay))
            Set(player, lose || loses, canPlay && !isOut);
    }

    void Set(byte player, bool lose, bool canPlay)
    {
        // Stored before the signal, so that listeners who call GetPlayerState get the new state.
        _PlayersStates[player] = (lose, canPlay);
        _SignalBus.FireSignal(new PlayerGameStateUpdateSignal(player, lose, canPlay));
    }
}
