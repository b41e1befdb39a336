namespace Varnel.Ostrel.Server;

using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Varnel.Ostrel.Server.Web;

/// <summary>The game's server inside this program: gRPC on one loopback port, everything else on another.</summary>
public sealed class LocalServer : IAsyncDisposable
{
    /// <summary>How long calls in flight may take when the server stops; then they end as Unavailable.</summary>
    static readonly TimeSpan lastCalls = TimeSpan.FromSeconds(1);

    readonly WebApplication app;

    LocalServer(WebApplication app, World.World world, int apiPort)
    {
        this.app = app;
        World = world;
        ApiAddress = $"127.0.0.1:{apiPort}";
    }

    /// <summary>Host and port of the gRPC services.</summary>
    public string ApiAddress { get; }

    /// <summary>The address before <c>/assets</c>, <c>/art</c>, <c>/pictures</c>, <c>/pages</c>, <c>/push</c> and <c>/upload</c>.</summary>
    public string WebAddress => World.Content.WebAddress;

    public World.World World { get; }

    public static async Task<LocalServer> StartAsync(ServerOptions options)
    {
        // The store opens while the web server is put together; each takes about as long.
        var opening = Task.Run(() => new World.World(options));

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            // Without TLS one port can't speak both versions.
            kestrel.Listen(IPAddress.Loopback, options.ApiPort.Number, listen => listen.Protocols = HttpProtocols.Http2);
            kestrel.Listen(IPAddress.Loopback, options.WebPort.Number, listen => listen.Protocols = HttpProtocols.Http1);
        });
        builder.Services.AddSingleton(_ => opening.Result);
        builder.Services.AddGrpc();

        var app = builder.Build();
        var services = new ServiceRoutes(app.Services, options.Log);
        var world = await opening;
        var files = new WebRoutes(world, options);
        app.Run(async context =>
        {
            try
            {
                await (HttpProtocol.IsHttp2(context.Request.Protocol) ? services.Answer(context) : files.Answer(context));
            }
            catch (Exception error) when (error is not (OperationCanceledException or Microsoft.AspNetCore.Http.BadHttpRequestException))
            {
                // Without the path, which may hold an upload's key.
                if (!context.RequestAborted.IsCancellationRequested) options.Log($"A {context.Request.Method} request failed: {error}");
                throw;
            }
        });
        await app.StartAsync();
        return new LocalServer(app, world, options.ApiPort.Number);
    }

    public async ValueTask DisposeAsync()
    {
        World.Devices.Close();
        using (var deadline = new CancellationTokenSource(lastCalls)) await app.StopAsync(deadline.Token);
        await app.DisposeAsync();
        World.Dispose();
    }
}
