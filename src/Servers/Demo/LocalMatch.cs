using Quill.Logging;
using Quill.Messaging;
using Quill.Referee;
using Quill.Room;
using Quill.Room.Configuration;
using Quill.Timing;
using Quill.Transport;

namespace Quill.Demo;

/// <summary>A room and its clients on one thread with their own clock, connected by a queue of packets.</summary>
public class LocalMatch : IGlobalContext, IDisposable
{
    public const int StepMs = 10;

    readonly PriorityQueue<Action, (long Frame, long Number)> _Packets = new();
    readonly Dictionary<int, HeadlessClient> _Present = [];
    readonly ClockTimerProvider _Timers;
    readonly Clock? _OuterClock;
    long _PacketCount;

    /// <summary>Player 0 creates the room. The match's clock is the thread's current clock until the match is disposed.</summary>
    public LocalMatch(SampleBattle battle, IServerConfigurationService settings, ILogger logger, Clock? clock = null)
    {
        Clock = clock ?? new Clock();
        _OuterClock = Clock.Use(Clock);
        _Timers = new ClockTimerProvider(Clock);
        Creator = NewClient(0);
        _Present.Add(Creator.ActorNr, Creator);
        Room.Setup(this, new DefaultServicesProvider(), logger, _Timers, settings, new MessageDataSerializer());
        Room.OnCreateGame(Creator.UserId, Creator.ActorNr, battle.ToRoomProperties());
    }

    public Clock Clock { get; }
    public RoomContext Room { get; } = new();
    public HeadlessClient Creator { get; }

    /// <summary>
    /// Called for each packet: returns after how many steps each copy of it arrives. An empty array means that the packet is lost.
    /// </summary>
    public Func<int[]> Delays { get; set; } = () => [1];

    /// <summary>Joins with a newly started client of the player.</summary>
    [UnusedByGame]
    public HeadlessClient Join(int player) => Join(NewClient(player));

    [UnusedByGame]
    public HeadlessClient Join(HeadlessClient client)
    {
        _Present[client.ActorNr] = client;
        Room.OnJoin(client.UserId, client.ActorNr);
        return client;
    }

    [UnusedByGame]
    public void Leave(HeadlessClient client)
    {
        _Present.Remove(client.ActorNr);
        Room.OnLeave(client.UserId, client.ActorNr);
    }

    public void Run(int milliseconds)
    {
        for (int passed = 0; passed < milliseconds; passed += StepMs)
        {
            Clock.Advance(StepMs / 1000.0);
            while (_Packets.TryPeek(out _, out var due) && due.Frame <= Clock.Frame)
                _Packets.Dequeue().Invoke();
            Clock.RunTimers();
        }
    }

    public virtual void BroadcastMessage(byte[] serializedMessage, IReadOnlyList<int> receivers, bool reliable, byte channelId)
    {
        foreach (int receiver in receivers)
        {
            if (_Present.TryGetValue(receiver, out var client))
                Post(client, () => client.Receive(serializedMessage));
        }
    }

    public virtual void Dispose()
    {
        Room.Dispose();
        Clock.Use(_OuterClock);
    }

    HeadlessClient NewClient(int player)
    {
        HeadlessClient client = null!;
        void Raise(byte[] bytes) => Post(client, () => Room.OnRaiseEvent((byte)RoomPacket.ToRoom, bytes, client.UserId, client.ActorNr));
        client = new HeadlessClient(player, _Timers, Raise);
        return client;
    }

    bool IsPresent(HeadlessClient client) => _Present.GetValueOrDefault(client.ActorNr) == client;

    /// <summary>A packet gets through only if its client is in the room both when it is sent and when it arrives.</summary>
    void Post(HeadlessClient client, Action arrive)
    {
        void Arrive()
        {
            if (IsPresent(client))
                arrive();
        }

        foreach (int delay in IsPresent(client) ? Delays() : [])
            _Packets.Enqueue(Arrive, (Clock.Frame + delay, _PacketCount++));
    }
}
