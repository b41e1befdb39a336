/*
 * Joins four request headers with bars in a fixed order, which GrpcTests splits again; a missing
 * header leaves its field empty.
 */
namespace Client.Tests.Net;

using Grpc.Core;
using Varnel.Ostrel.Proto;

/// <summary>Answers with the headers that it got.</summary>
sealed class EchoService : Greeter.GreeterBase
{
    public override async Task<HelloReply> SayHello(HelloRequest request, ServerCallContext context)
    {
        // Sent ahead of the reply, for the client's header callback.
        await context.WriteResponseHeadersAsync(new Metadata { { "q7-notice", "true" } });
        var headers = context.GetHttpContext().Request.Headers;
        return new HelloReply { Message = $"{headers.Authorization}|{headers["requestid"]}|{headers["grpc-encoding"]}|{headers["own"]}" };
    }
}
