using System.Globalization;
using System.Net.Http;
using System.Text.Json;
using Quill.Net;
using TamberLib.Remote.ServerShared;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>A leaderboard as the service reports it. The player's own entry is missing while they have none.</summary>
public sealed record RetrieveResponse(UserEntry? UserEntry, List<UserEntry>? TopEntries);

/// <summary>One line of a leaderboard. Place 1 is the top; 0 or less is no place.</summary>
public sealed record UserEntry(int Place, Guid UserId, string? UserName, int Points);

/// <summary>Asks the leaderboard service for places. If there is no address in the <see cref="InstanceConfig"/> nothing is sent.</summary>
public sealed class LeaderboardsController(Container container)
{
    /// <summary>The key of the service's address, which has no slash at its end.</summary>
    public const string BaseUrlKey = "LeaderboardsUrl";

    static readonly JsonSerializerOptions _Json = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };

    /// <summary>The game blocks while it waits.</summary>
    internal static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(3);

    string? BaseUrl =>
        container.IsRegistred<InstanceConfig>() ? container.Require<InstanceConfig>().Configs.GetValueOrDefault(BaseUrlKey) : null;

    /// <summary>Lets a shared logic use the leaderboards of that server.</summary>
    public static IFeature FeatureFor(ServerAddress server) =>
        new Feature<InstanceConfig>(new InstanceConfig { Configs = { [BaseUrlKey] = server.Web.GetLeftPart(UriPartial.Authority) } });

    /// <summary>Blocks until the response arrives. Null after any failure.</summary>
    /// <param name="limit">How many of the top entries are wanted; 0 leaves that to the service.</param>
    public RetrieveResponse? SendRetrieveRequest(string leaderboard, Guid playerId, int limit)
    {
        if (BaseUrl is not { Length: > 0 } address)
            return null;

        string url = $"{address}/api/retrieve?user_id={playerId}&leaderboard_id={Uri.EscapeDataString(leaderboard)}";
        if (limit > 0)
            url += "&limit=" + limit.ToString(CultureInfo.InvariantCulture);

        try
        {
            using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { Timeout = Patience };
            return JsonSerializer.Deserialize<RetrieveResponse>(client.GetStringAsync(url).GetAwaiter().GetResult(), _Json);
        }
        catch (Exception failure) when (failure is not OutOfMemoryException)
        {
            Log.Warning($"The leaderboard '{leaderboard}' could not be read: {failure.Message}");
            return null;
        }
    }
}
