/*
 * Answers the client's calls about the memory event by finding the player's MemoryBook anew in
 * each call and letting it describe, open or close a memory.
 */
namespace Varnel.Ostrel.Server.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.ReproductGachaEvent;
using Varnel.Ostrel.Server.World;

/// <summary>Opens and closes the memories of the event that brings past gachas back.</summary>
public sealed class ReproductGachaEventService(World world) : ReproductGachaEvent.ReproductGachaEventBase
{
    public override Task<DetailInfo> Detail(Empty request, ServerCallContext context) =>
        world.Run(context, call => MemoryBook.Find(call).Describe());

    public override Task<OpenGachaReply> OpenGacha(Empty request, ServerCallContext context) =>
        world.Run(context, call => MemoryBook.Find(call).Open());

    public override Task<DetailInfo> CloseGacha(Empty request, ServerCallContext context) => world.Run(context, call =>
    {
        // The same book is closed and then described, so the reply shows the state after closing.
        var book = MemoryBook.Find(call);
        book.Close();
        return book.Describe();
    });
}
