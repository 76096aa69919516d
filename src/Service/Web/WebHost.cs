using System.Net.Sockets;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace KivoChess.Service;

/// <summary>
/// Runs the web server with as few components as possible, because loading them slows down the start of the game.
/// </summary>
internal sealed class WebHost : IDisposable
{
    private static readonly TimeSpan _shutdownTimeout = TimeSpan.FromSeconds(1);
    private static readonly string[] _allowedHosts = ["localhost", "127.0.0.1", "[::1]"];
    private readonly WebApplication _app;

    private readonly ServiceParts _parts;

    private WebHost(WebApplication app, ServiceParts parts)
    {
        _app = app;
        _parts = parts;
    }

    public static async Task<WebHost> Start(Socket socket, WebServiceOptions options)
    {
        var builder = WebApplication.CreateEmptyBuilder(new() { ContentRootPath = options.ProgramFolder });
        builder
            .WebHost.UseKestrelCore()
            .ConfigureKestrel(server =>
            {
                server.AddServerHeader = false;
                server.Limits.MaxRequestBodySize = Requests.MaxBodyBytes;
                server.Listen(socket.LocalEndPoint!);
            });
        builder.Services.Configure<SocketTransportOptions>(transport =>
            transport.CreateBoundListenSocket = _ => socket
        );
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = _shutdownTimeout);
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        builder.Services.AddRoutingCore();

        var app = builder.Build();
        app.Use(next => context => ExceptionResponses.Handle(context, next, options.OnError));
        app.Use(RefuseOtherHosts);
        app.UseRouting();
        var parts = new ServiceParts(options);
        AllEndpoints.Map(app, parts);
        app.MapFallback(Responses.RespondNotFound);
        await app.StartAsync();
        return new(app, parts);
    }

    /// <summary>
    /// Refuses requests to other host names. A web page could point a name of its own at this machine, and the browser
    /// would let it read the data of players. The port is not checked, because tunnels use their own.
    /// </summary>
    private static RequestDelegate RefuseOtherHosts(RequestDelegate next) =>
        context =>
            _allowedHosts.Contains(context.Request.Host.Host, StringComparer.OrdinalIgnoreCase)
                ? next(context)
                : context.RespondError(
                    StatusCodes.Status421MisdirectedRequest,
                    "This service can be reached only as localhost or 127.0.0.1"
                );

    public void Dispose()
    {
        _app.StopAsync().GetAwaiter().GetResult();
        ((IDisposable)_app).Dispose();
        _parts.Dispose();
    }

    /// <summary>
    /// Replaces the default lifetime, which would handle Ctrl+C and termination signals in place of the game.
    /// </summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
