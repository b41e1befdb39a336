/*
 * Sends each name back as soon as it is read, so replies keep the order of the requests and the
 * stream ends when the client stops writing.
 */
namespace Client.Tests.Net;

using Grpc.Core;
using Varnel.Ostrel.Proto;

sealed class EchoStreamService : BidirectionalStreamTest.BidirectionalStreamTestBase
{
    public override async Task SayHello(
        IAsyncStreamReader<HelloRequest> requests, IServerStreamWriter<HelloReply> replies, ServerCallContext context)
    {
        await foreach (var request in requests.ReadAllAsync()) await replies.WriteAsync(new HelloReply { Message = request.Name });
    }
}
