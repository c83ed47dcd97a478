namespace Quill.Room;

/// <summary>What a room needs from its host.</summary>
public interface IGlobalContext
{
    void BroadcastMessage(byte[] serializedMessage, IReadOnlyList<int> receivers, bool reliable, byte channelId);

    /// <summary>A room inside the game has perfect connections.</summary>
    ConnectionQuality ConnectionOf(int actorNr) => default;
}

/// <param name="SilenceMs">The time since the last packet of any kind.</param>
public readonly record struct ConnectionQuality(int RoundTripMs, int SilenceMs);

/// <summary>Sends messages for the services of a room.</summary>
public interface IMessageBroadcaster
{
    void BroadcastMessage(object messageData, IReadOnlyList<int>? receivers, bool reliable, byte channelId);
}

/// <summary>A service of a room. Its dependency fields can only refer to services earlier in the room's lists.</summary>
public interface IService
{
    /// <summary>Called once, in list order, when all services are registered.</summary>
    void Initialize() { }
}

/// <summary>The service objects of one room.</summary>
public interface IServicesProvider
{
    /// <summary>The services of every game mode.</summary>
    IReadOnlyList<IService> Services { get; }
    IReadOnlyDictionary<byte, IReadOnlyList<IService>> GameplayServicesMap { get; }
}

/// <summary>Knows who belongs in the room. If one of its services implements this, the room ignores everybody else.</summary>
public interface IRoomAdmission
{
    bool Admits(string userId);
}

/// <summary>Knows which players are listening: those who are connected and have loaded.</summary>
public interface IPlayersConnectionService
{
    List<string> ConnectedPlayersIds { get; }

    /// <summary>A new list at each read, which the caller may change.</summary>
    List<int> ConnectedPlayersActorNrs { get; }

    int PlayerActorNr(string playerId);
    string PlayerId(int actorNr);
}
