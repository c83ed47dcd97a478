using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Quill.Web;

/// <summary>Tells a starting game where the content is: on this server, under the name by which the game has reached it.</summary>
public sealed class RoutingService : IWebService
{
    public void Map(IEndpointRouteBuilder routes) => routes.MapGet("/routing", Answer);

    static Task Answer(HttpContext context) => context.Response.WriteAsJsonAsync(new Dictionary<string, object>
    {
        ["ip"] = context.Caller().ToString(),
        ["geo"] = "-",
        ["configuration-name"] = "DEFAULT",
        ["servers"] = new[] { $"{context.Request.Scheme}://{context.Request.Host}/content" },
    });
}
