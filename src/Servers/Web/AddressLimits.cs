using System.Net;
using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Quill.Hosting;

namespace Quill.Web;

/// <summary>
/// Keeps one address from taking the whole port. A household behind one address stays far below: a game sends a few requests a second
/// over a handful of connections.
/// </summary>
sealed class AddressLimits
{
    const int MostConnections = 200;

    readonly Allowances<IPAddress> _Requests = new(perSecond: 200, atOnce: 2000);
    readonly Dictionary<IPAddress, int> _Connections = [];

    public void Guard(ListenOptions port) => port.Use(next => async connection =>
    {
        var caller = (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;
        if (!TryEnter(caller))
            return;
        try
        {
            await next(connection);
        }
        finally
        {
            Leave(caller);
        }
    });

    public void Guard(IApplicationBuilder app) => app.Use((HttpContext context, RequestDelegate next) =>
    {
        if (_Requests.TryTake(context.Caller()))
            return next(context);
        context.Response.StatusCode = StatusCodes.Status429TooManyRequests;
        return Task.CompletedTask;
    });

    bool TryEnter(IPAddress caller)
    {
        lock (_Connections)
        {
            int count = _Connections.GetValueOrDefault(caller);
            if (count == MostConnections)
                return false;
            _Connections[caller] = count + 1;
            return true;
        }
    }

    void Leave(IPAddress caller)
    {
        lock (_Connections)
        {
            if (--_Connections[caller] == 0)
                _Connections.Remove(caller);
        }
    }
}
