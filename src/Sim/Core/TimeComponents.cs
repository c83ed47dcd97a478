namespace Zeph.Core;

/// <summary>Singleton: the battle clock. Timestamps are milliseconds that wrap, so compare them by difference.</summary>
public struct ServerTime : IComponent
{
    public int RoomTimestamp;
    public int ServerTimestamp;
    public float RoomSeconds;

    /// <summary>Milliseconds since the last frame; the whole timestamp in a world's first frame.</summary>
    public int DeltaTick;

    /// <summary>Begins a frame with these readings of the clocks.</summary>
    public void Advance(int serverTimestamp, int roomTimestamp)
    {
        DeltaTick = Maths.TicksBetween(ServerTimestamp, serverTimestamp);
        ServerTimestamp = serverTimestamp;
        RoomTimestamp = roomTimestamp;
        RoomSeconds = roomTimestamp / 1000f;
    }
}

/// <summary>Match phase: players are still loading.</summary>
public struct GameWaitForPlayersTag : IComponent;

/// <summary>Match phase: the countdown runs.</summary>
public struct GamePreparationTag : IComponent;

/// <summary>Match phase: the fight is on.</summary>
public struct GameInProgressTag : IComponent;

/// <summary>Match phase: the result stands.</summary>
public struct GameFinishedTag : IComponent;
