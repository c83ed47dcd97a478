using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Quill.Net;

namespace Quill.Web;

/// <summary>
/// Serves the maps, models and weathers as they were at the start. Names in requests are never used as paths on the disk.
/// </summary>
public sealed class ContentService : IWebService
{
    const string BundlesVersion = "1";

    readonly Dictionary<string, byte[]> _Answers;

    public ContentService(ContentFiles content)
    {
        var bundles = BundleBuilder.PackAll(content);
        _Answers = new(bundles) { [BundleBuilder.Platform] = BundleBuilder.WriteManifest(bundles) };
    }

    public void Map(IEndpointRouteBuilder routes) =>
        routes.MapGet($"/content/bundle/{BundleBuilder.Platform}/{BundlesVersion}/{{name}}", Answer);

    async Task Answer(HttpContext context)
    {
        if (!_Answers.TryGetValue((string)context.Request.RouteValues["name"]!, out byte[]? bytes))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        await context.WriteBody(bytes);
    }
}
