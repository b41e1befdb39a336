/*
 * Sends a message through a real gRPC server and back, to show that parsing and writing lose
 * nothing, not even fields unknown to the message type.
 */
namespace Varnel.Ostrel.Server.Tests.Protocol;

using System.Net;
using Google.Protobuf;
using Grpc.Core;
using Grpc.Net.Client;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public class WireTests
{
    [Fact]
    public async Task A_message_comes_back_whole_even_with_fields_that_only_a_newer_peer_knows()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.WebHost.ConfigureKestrel(kestrel =>
            kestrel.Listen(IPAddress.Loopback, 0, listen => listen.Protocols = HttpProtocols.Http2));
        builder.Services.AddGrpc();
        await using var server = builder.Build();
        server.MapGrpcService<EchoService>();
        await server.StartAsync();
        // The chosen port is known only once the server has started.
        using var channel = GrpcChannel.ForAddress(server.Urls.Single());

        var personality = new PersonalityMasterItem
        {
            Id = "1033-1-009-CP",
            Param = new() { MoveSpeed = 1.25f, SitRatio = -1 },
            Animations = { ["IDLE"] = "avorin_idle", ["WALK"] = "", ["名"] = "RUN" },
            IgnoreItems = { "a", "", "a" },
        };
        // field 7 means nothing to a personality
        var newer = new ItemDetail { IsGachaPresent = true }.ToByteArray();
        var sent = new PersonalityMasterList();
        // Protobuf messages joined byte by byte parse as one merged message, so field 7 ends up
        // among the unknown fields.
        sent.List.Add(PersonalityMasterItem.Parser.ParseFrom([.. personality.ToByteArray(), .. newer]));
        sent.List.Add(new PersonalityMasterItem());

        var received = await channel.CreateCallInvoker().AsyncUnaryCall(EchoService.Method, null, new CallOptions(), sent);

        // Equality covers unknown fields too; the next line reads the foreign field back under the
        // type that knows it.
        Assert.Equal(sent, received);
        Assert.True(ItemDetail.Parser.ParseFrom(received.List[0].ToByteArray()).IsGachaPresent);
    }
}
