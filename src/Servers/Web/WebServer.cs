using System.Threading.Tasks;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Quill.Backend;
using Quill.Hosting;

namespace Quill.Web;

/// <summary>One of the services that share the web server's port. Disposable ones are disposed after the port is closed.</summary>
public interface IWebService
{
    void Map(IEndpointRouteBuilder routes);
}

/// <summary>Runs all services that use HTTP.</summary>
public sealed class WebServer : IDisposable
{
    /// <summary>The richest profile needs a tenth of this, and a month of unsent commands fits as well.</summary>
    public const int MaxBodyBytes = 2 * 1024 * 1024;

    /// <summary>The limit per connection, whether or not anybody still reads from it.</summary>
    const int MaxUnreadBytes = 64 * 1024;

    static readonly TimeSpan _PatienceWithHeaders = TimeSpan.FromSeconds(10), _PatienceWithIdlers = TimeSpan.FromSeconds(70);
    static readonly TimeSpan _PatienceAtTheEnd = TimeSpan.FromSeconds(2);

    readonly WebApplication _App;
    readonly List<IWebService> _Services = [];
    readonly AddressLimits _Limits = new();

    public WebServer(ServerSetup setup)
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => Configure(options, setup));
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, OwnedLifetime>();
        _App = builder.Build();
        try
        {
            _Services.Add(new BackendService(setup));
            _Services.Add(new RoutingService());
            _Services.Add(new ContentService(setup.Content));
            _Services.Add(new LogService(setup.Data, setup.Time));
            _Limits.Guard(_App);
            _Services.ForEach(service => service.Map(_App));
            Await(() => _App.StartAsync());
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public void Dispose()
    {
        Await(() => _App.StopAsync(_PatienceAtTheEnd));
        ((IDisposable)_App).Dispose();
        foreach (var service in _Services.OfType<IDisposable>())
            service.Dispose();
    }

    /// <summary>Runs on another thread: the caller may be a game's thread, which runs continuations only between its frames.</summary>
    static void Await(Func<Task> work) => Task.Run(work).GetAwaiter().GetResult();

    void Configure(KestrelServerOptions options, ServerSetup setup)
    {
        options.AddServerHeader = false;
        options.Limits.MaxRequestBodySize = MaxBodyBytes;
        options.Limits.MaxRequestBufferSize = MaxUnreadBytes;
        options.Limits.RequestHeadersTimeout = _PatienceWithHeaders;
        options.Limits.KeepAliveTimeout = _PatienceWithIdlers;
        options.Listen(setup.Listen, setup.Address.WebPort, _Limits.Guard);
    }

    /// <summary>The default lifetime would take Ctrl+C away from the program, which has other servers to stop too.</summary>
    sealed class OwnedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
