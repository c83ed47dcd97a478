/*
 * Runs one real room and plays all ten of its clients. The constructor sets the room up, creates
 * the game as player 0, joins the others, and then looks up the snapshot service. RoomThread calls
 * Feed after each step of its clock, which raises the due messages and acknowledges the newest
 * snapshot. The room's answers come back through BroadcastMessage, which only adds to the
 * counters.
 */
using Quill.Logging;
using Quill.Referee;
using Quill.Referee.Flow;
using Quill.Room.Configuration;
using Quill.Timing;

namespace Zeph.Bench.Rooms;

/// <summary>A room with a hosted room's settings that is fed a script and whose answers are only counted.</summary>
sealed class ScriptedRoom : IGlobalContext
{
    readonly RoomContext _Room = new();
    readonly BattleScript _Script;
    readonly SynchronizationService<TestGameModeSnapshot> _Snapshots;
    /// <summary>
    /// Script times count from this moment. The clock of the room's thread must therefore be in use
    /// before the room is constructed.
    /// </summary>
    readonly int _OpenedAt = Clock.Current.TickCount;
    int _NextMessage;
    /// <summary>
    /// Starts below zero, so that a snapshot with id 0 still counts as new.
    /// </summary>
    int _Acknowledged = -1;

    public ScriptedRoom(BattleScript script, ITimerProvider timers)
    {
        _Script = script;
        var settings = new ServerConfigurationService();
        _Room.Setup(this, new DefaultServicesProvider(), new LoggerStub(), timers, settings, new MessageDataSerializer());
        _Room.OnCreateGame(script.UserIds[0], 1, script.RoomProperties);
        for (int player = 1; player < BattleScript.Players; player++)
            _Room.OnJoin(script.UserIds[player], player + 1);
        _Snapshots = _Room.Container.Require<SynchronizationService<TestGameModeSnapshot>>();
    }

    public long PacketsSent { get; private set; }
    public long BytesSent { get; private set; }

    /// <summary>Delivers the part of the script that is due, and all clients' acknowledgements of the newest snapshot.</summary>
    public void Feed(int now)
    {
        // The position only moves forward: for a room opened at tick 250, tick 270 delivers what
        // is left up to script time 20.
        while (_NextMessage < _Script.Messages.Count && _Script.Messages[_NextMessage].Time <= now - _OpenedAt)
        {
            Raise(_Script.Messages[_NextMessage].Player, _Script.Messages[_NextMessage].Bytes);
            _NextMessage++;
        }

        // If several snapshots were made since the last call, only the newest is acknowledged. Its
        // id is the index into the script's acknowledgements, which must reach that far.
        if (_Acknowledged == _Snapshots.CurrentSnapshotId)
            return;

        _Acknowledged = _Snapshots.CurrentSnapshotId;
        for (int player = 0; player < BattleScript.Players; player++)
            Raise(player, _Script.SnapshotAcknowledgements[_Acknowledged]);
    }

    /// <summary>A room that has ended, or dropped its players, would be measured doing nothing.</summary>
    public void RequireBusy()
    {
        int listeners = _Room.Container.Require<IPlayersConnectionService>().ConnectedPlayersIds.Count;
        if (listeners != BattleScript.Players || _Room.Container.Require<GameStateService>().CurrentGameState != GameState.InProgress)
            throw new InvalidOperationException("A room of the bench is not in a running match with all its players.");
    }

    public void BroadcastMessage(byte[] serializedMessage, IReadOnlyList<int> receivers, bool reliable, byte channelId)
    {
        PacketsSent += receivers.Count;
        // A message counts once for each receiver: 200 bytes to ten players add 2,000.
        BytesSent += serializedMessage.Length * receivers.Count;
    }

    void Raise(int player, byte[] bytes) => _Room.OnRaiseEvent(0, bytes, _Script.UserIds[player], player + 1);
}
