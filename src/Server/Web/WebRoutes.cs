namespace Varnel.Ostrel.Server.Web;

using Microsoft.AspNetCore.Http;
using Varnel.Ostrel.Server.Invites;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.Player;

/// <summary>
/// Serves what isn't gRPC: bundles, pictures, pages, the stand-ins for a store, a push service and social networks, and the place to
/// upload pictures to.
/// </summary>
sealed class WebRoutes(World.World world, ServerOptions options)
{
    readonly Folder manifest = new(Path.Combine(options.Content, "manifest"));
    readonly Folder bundles = new(Path.Combine(options.Content, "bundles"));
    readonly Folder art = new(Path.Combine(options.Content, "art"));
    readonly Folder pages = new(Path.Combine(options.Content, "pages"));
    readonly Folder pictures = new(world.Pictures.Folder);
    readonly StoreRoutes store = new(world);
    readonly PushRoutes push = new(world);

    public Task Answer(HttpContext context)
    {
        options.Log($"{context.Request.Method} {context.Request.Path}");
        var path = context.Request.Path.Value!;
        var (first, rest) = path.IndexOf('/', 1) is > 0 and var end ? (path[1..end], path[(end + 1)..]) : (path[1..], "");
        return (context.Request.Method, first) switch
        {
            ("GET", "assets") => SendAsset(context, rest),
            ("GET", "art") => art.Send(context, rest),
            ("GET", "pictures") => pictures.Send(context, rest),
            ("GET", "thumbs") when rest.Split('/', 2) is [var folder, var name] =>
                Thumbnails.Send(context, folder == "art" ? art : pictures, name),
            ("GET", "pages") => SendPage(context, rest),
            ("GET", "maintenance") when world.Rules.Of<ClientRules>().Maintenance => Task.CompletedTask,
            ("PUT", "upload") => world.Pictures.Receive(context, rest),
            ("GET", LimitedOffers.Route) => ShowOffer(context, rest),
            ("GET", SnsVisits.Route) => ReturnFromNetwork(context, rest),
            (_, "store") => store.AnswerAsync(context, rest),
            ("GET" or "POST", "push") => push.AnswerAsync(context),
            _ => NotFound(context),
        };
    }

    /// <summary>
    /// Bundles are asked for as "version/platform/name". Only the newest version is kept, so the checksums alert a
    /// client that knows an older one.
    /// </summary>
    Task SendAsset(HttpContext context, string path) => path.Split('/', 3) switch
    {
        ["manifest", var name] => manifest.Send(context, name),
        [_, "Android", var name] => bundles.Send(context, name),
        _ => NotFound(context),
    };

    /// <summary>The game gets a page's text, a browser its HTML.</summary>
    Task SendPage(HttpContext context, string name)
    {
        context.Response.Headers.Vary = "Accept";
        var forBrowser = name.EndsWith(".txt", StringComparison.Ordinal) && context.Request.Headers.Accept.ToString().Contains("text/html");
        return pages.Send(context, forBrowser ? Path.ChangeExtension(name, ".html") : name);
    }

    /// <summary>The player's browser has come to a stand-in network, and goes on to the page that tells what has happened.</summary>
    Task ReturnFromNetwork(HttpContext context, string ticket)
    {
        context.Response.Redirect(world.Act(0, call => SnsVisits.Arrive(call, ticket)));
        return Task.CompletedTask;
    }

    Task ShowOffer(HttpContext context, string ticket)
    {
        if (world.Act(0, call => LimitedOffers.Show(call, ticket)) is not { } picture) return NotFound(context);

        context.Response.Redirect(picture);
        return Task.CompletedTask;
    }

    static Task NotFound(HttpContext context)
    {
        context.Response.StatusCode = StatusCodes.Status404NotFound;
        return Task.CompletedTask;
    }
}
