using TamberLib.Remote.Matchmaking;

namespace Quill.Matchmaking;

/// <summary>A match that is ready. Its master creates the room of that name, and the others join it.</summary>
public sealed record MatchmakerResponse(MatchmakerMatchImplementation Match, bool IsMaster, string RoomName);

/// <summary>Finds the local player a match. Every callback runs on the main thread.</summary>
public interface IMatchmakerService
{
    event Action<MatchingStatsImplementation>? MatchStatsUpdated;

    bool Connected { get; }
    int PlayersInRoom { get; }

    void RequestMatchmaking(string userId, string nickname, Action<MatchmakerResponse> callback, Action<KickReason> failCallback);

    /// <summary>The master reports whether the others can come.</summary>
    void OnRoomCreated(bool success);

    void CancelSearch();
}
