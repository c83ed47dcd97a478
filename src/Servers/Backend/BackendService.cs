using System.Globalization;
using System.Text.Json;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Quill.Hosting;
using Quill.Web;

namespace Quill.Backend;

/// <summary>The backend's and the leaderboard's addresses.</summary>
public sealed class BackendService(ServerSetup setup) : IWebService, IDisposable
{
    const int UsualTopEntries = 10, MaxTopEntries = 100;

    static readonly JsonSerializerOptions _LeaderboardJson = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };

    readonly BackendServer _Backend = new(setup);

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/api/{method}", Call);
        routes.MapGet("/api/retrieve", Retrieve);
    }

    public void Dispose() => _Backend.Dispose();

    /// <summary>The method in the address is only for people who watch the traffic: the header says what is requested.</summary>
    async Task Call(HttpContext context)
    {
        if (await _Backend.Answer(await context.ReadBody(), context.Caller()) is { } answer)
            await context.WriteBody(answer);
        else
            context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
    }

    async Task Retrieve(HttpContext context)
    {
        var query = context.Request.Query;
        if (!Guid.TryParse(query["user_id"], out var player) || query["leaderboard_id"] is not [{ } board])
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }

        int limit = int.TryParse(query["limit"], CultureInfo.InvariantCulture, out int asked) && asked > 0 ? asked : UsualTopEntries;
        var standings = _Backend.Leaderboards.Retrieve(board, player, Math.Min(limit, MaxTopEntries));
        await context.Response.WriteAsJsonAsync(standings, _LeaderboardJson);
    }
}
