using System.Text.Json.Serialization;

namespace TamberLib.Remote.Matchmaking;

/// <summary>
/// The messages between client and matchmaker. The names of these classes are sent, so renaming one breaks compatibility.
/// </summary>
public abstract class MatchmakerMessage
{
    /// <summary>The class with its type arguments, as in <c>ServerMatchingStatus`1[MatchingStatsImplementation]</c>.</summary>
    public string Type => NameOf(GetType());

    internal static string NameOf(Type type) =>
        type.IsGenericType ? $"{type.Name}[{string.Join(',', type.GenericTypeArguments.Select(argument => argument.Name))}]" : type.Name;
}

/// <summary>The client asks for a match.</summary>
public sealed class ClientMatchmakerRegister<TRequest> : MatchmakerMessage
{
    public required TRequest MatchParams { get; init; }

    /// <summary>Proves who is asking. It is not part of the request, which all players of the match can see.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? Ticket { get; init; }
}

/// <summary>The client says whether it hosts the match.</summary>
public sealed class ClientHostMatchAccepted : MatchmakerMessage
{
    public Guid MatchId { get; init; }
    public bool Acceptance { get; init; }
}

/// <summary>The client must create the room of this match, and then answer.</summary>
public sealed class ServerHostMatch<TRequest, TMatch> : MatchmakerMessage
{
    public required TMatch Match { get; init; }
}

/// <summary>The client must join the room of this match.</summary>
public sealed class ServerJoinMatch<TRequest, TMatch> : MatchmakerMessage
{
    public required TMatch Match { get; init; }
}

/// <summary>The matchmaker has dropped the client's request.</summary>
public sealed class ServerClientKick : MatchmakerMessage
{
    public KickReason Reason { get; init; }
}

/// <summary>The progress of the search.</summary>
public sealed class ServerMatchingStatus<TState> : MatchmakerMessage
{
    public required TState State { get; init; }
}

/// <summary>How busy the matchmaker is.</summary>
public sealed class ServerCurrentStats : MatchmakerMessage
{
    public ServerStats Stats { get; init; }
}

public readonly record struct ServerStats(int PendingRequests, int PendingMatches, int MatchesServed, TimeSpan AverageWaitTime);
