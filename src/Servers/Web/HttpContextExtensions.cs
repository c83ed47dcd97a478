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

    /// <summary>
    /// In pieces, each once the caller has taken most of those before. The web server copies what it is given, so else it would hold a
    /// large answer a second time for every caller, and keep the room for it.
    /// </summary>
    public static async Task WriteBody(this HttpContext context, ReadOnlyMemory<byte> body)
    {
        const int PieceBytes = 32 * 1024;
        context.Response.ContentLength = body.Length;
        for (; body.Length > 0; body = body[Math.Min(PieceBytes, body.Length)..])
            await context.Response.Body.WriteAsync(body[..Math.Min(PieceBytes, body.Length)], context.RequestAborted);
    }
}
