using System.Net;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Http;

namespace Quill.Web;

static class HttpContextExtensions
{
    public static IPAddress Caller(this HttpContext context) => context.Connection.RemoteIpAddress ?? IPAddress.None;

    /// <summary>A body that is too long or too slow ends the request with its own status.</summary>
    public static async Task<byte[]> ReadBody(this HttpContext context)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        return body.ToArray();
    }
}
