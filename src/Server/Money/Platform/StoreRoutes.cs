namespace Varnel.Ostrel.Server.Money;

using Google.Protobuf;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.World;

/// <summary>The stand-in store's addresses below <c>/store</c>. Requests and answers are its messages in binary form.</summary>
sealed class StoreRoutes(World world)
{
    public async Task AnswerAsync(HttpContext context, string path)
    {
        // The limit must be set before the body is first read, since the server refuses to change
        // it afterwards.
        context.Features.Get<IHttpMaxRequestBodySizeFeature>()!.MaxRequestBodySize = World.LargestOpenRequest;
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body);
        var customer = context.Request.Headers[PlatformStoreTerms.CustomerHeader].ToString();
        // Only a POST uses up a planned mishap. Refused stops before the order is touched, while
        // ReplyLost lets it go through and then answers 503, so a client that tries again meets
        // work already done.
        var mishap = context.Request.Method == "POST" ? world.Mishaps.Take($"/{path}") : Mishap.None;
        try
        {
            World.CheckOpen((int)body.Length + customer.Length);
            if (mishap == Mishap.Refused) throw new Refusal("busy");

            // The arms' order matters: the catalog needs no customer, and without that header
            // everything below it ends as 404.
            var answer = world.Act(0, call => (context.Request.Method, path.Split('/')) switch
            {
                ("GET", ["products"]) => PlatformStore.Catalog(call),
                _ when customer == "" => null,
                ("GET", ["orders"]) => PlatformStore.Orders(call, customer),
                ("POST", ["orders"]) => PlatformStore.Place(call, customer, OrderRequest.Parser.ParseFrom(body.ToArray())),
                ("POST", ["orders", var id, "confirm"]) => PlatformStore.Confirm(call, customer, id),
                _ => (IMessage?)null,
            });
            if (answer is null) context.Response.StatusCode = StatusCodes.Status404NotFound;
            else if (mishap == Mishap.ReplyLost) context.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            else await context.Response.Body.WriteAsync(answer.ToByteArray());
        }
        catch (Exception error) when (error is Refusal or InvalidProtocolBufferException)
        {
            context.Response.StatusCode = error is Refusal ? StatusCodes.Status409Conflict : StatusCodes.Status400BadRequest;
        }
    }
}
