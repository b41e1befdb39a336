namespace Varnel.Ostrel.Server.Web;

using Google.Protobuf;
using Microsoft.AspNetCore.Http;
using Varnel.Ostrel.Server.World;

/// <summary>The stand-in push service at <c>/push</c>: a POST begins to listen and answers a token, each GET with that brings messages.</summary>
sealed class PushRoutes(World world)
{
    const string Scheme = "Bearer ";

    static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    public async Task AnswerAsync(HttpContext context)
    {
        var header = context.Request.Headers.Authorization.ToString();
        var token = header.StartsWith(Scheme, StringComparison.Ordinal) ? header[Scheme.Length..] : "";
        if (context.Request.Method == "POST")
        {
            await context.Response.WriteAsync(world.Devices.Enter(token));
            return;
        }

        // With a clock that only moves between calls nothing would happen while the device waits.
        if (!world.RunsByItself) world.Act(0, static _ => { });
        var messages = await world.Devices.ReceiveAsync(token, world.RunsByItself ? patience : default, context.RequestAborted);
        if (messages is null) context.Response.StatusCode = StatusCodes.Status404NotFound;
        else await context.Response.Body.WriteAsync(messages.ToByteArray());
    }
}
