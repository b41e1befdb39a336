namespace Varnel.Ostrel.Server.Tests;

using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Grpc.Core;
using Varnel.Ostrel.Server.Tests.Protocol;
using Varnel.Ostrel.Server.Web;

public sealed class EveryCallTests
{
    static readonly Marshaller<byte[]> Bytes = Marshallers.Create(bytes => bytes, bytes => bytes);
    static readonly MethodDescriptor[] Methods =
        [.. DescriptorTests.Files.SelectMany(file => file.Services).SelectMany(service => service.Methods)];

    /// <summary>A client shows a refusal's text to the player; anything else throws the player into the title.</summary>
    [Theory]
    [InlineData(NewPlayer.Tutorial)]
    [InlineData(NewPlayer.Room)]
    public async Task An_empty_request_of_a_new_player_is_answered_or_refused_with_a_text(NewPlayer start)
    {
        await using var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { NewPlayer = start });
        var faults = new List<string>();

        foreach (var (service, method) in Calls())
        {
            var player = await world.JoinAsync();
            var call = new Method<byte[], byte[]>(MethodType.Unary, service, method, Bytes, Bytes);
            try
            {
                await player.Connection.AsyncUnaryCall(call, null, new CallOptions(), []);
            }
            catch (RpcException error) when (error.StatusCode == StatusCode.FailedPrecondition && TextOf(error) != "")
            {
            }
            catch (RpcException error) when (error.StatusCode == StatusCode.Unauthenticated && method == "NoAuthRefreshAccessToken")
            {
            }
            catch (RpcException error)
            {
                faults.Add($"{service}/{method}: {error.Status}");
            }
        }

        Assert.Empty(faults);
    }

    [Fact]
    public async Task No_request_breaks_the_server_or_what_it_keeps()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var scribble = new Scribble(new Random(7),
            ["", "x", "TREE", "ACCESSORY_MAIN", new('長', 3000), player.SignIn.Mycode, TestContent.Hat, TestContent.HairSet,
                TestContent.FrontHair, TestContent.Badge, "1043-1-007-P"]);
        world.Server.World.Act(player.Id, call => call.Give(call.Me,
            [.. new[] { TestContent.Hat, TestContent.HairSet, TestContent.Badge }.Select(id => new Proto.Reward { ItemId = id, Qty = 5 })],
            Server.World.Source.Other));
        var faults = new HashSet<string>();

        for (var round = 0; round < 40; round++)
            foreach (var (service, method) in Calls().Where(call => call.Method is not ("Withdraw" or "NoAuthSignUp")))
            {
                var request = MethodOf(service, method).InputType.Parser.ParseFrom(ByteString.Empty);
                scribble.Fill(request);
                await SendAsync(service, method, request.ToByteArray());
            }
        await world.RestartAsync();
        player = await world.SignInAsync(player.SignIn.Uid);
        foreach (var (service, method) in Calls()) await SendAsync(service, method, []);

        Assert.Empty(faults);

        async Task SendAsync(string service, string method, byte[] request)
        {
            try
            {
                await player.Connection.AsyncUnaryCall(
                    new Method<byte[], byte[]>(MethodType.Unary, service, method, Bytes, Bytes), null, new CallOptions(), request);
            }
            catch (RpcException error) when (error.StatusCode is StatusCode.FailedPrecondition or StatusCode.Unauthenticated)
            {
            }
            catch (RpcException error)
            {
                faults.Add($"{service}/{method}: {error.Status} {world.Log[^1]}");
            }
        }
    }

    [Fact]
    public void The_list_names_only_calls_that_exist_and_nobody_answers_an_unused_one()
    {
        Assert.Empty(CallLists.Unused.Except(Methods.Select(NameOf)).Except(Methods.Select(method => method.Service.FullName)));
        Assert.Empty(Methods.Where(method => IsIn(CallLists.Unused, method) && IsOverridden(method)).Select(NameOf));
    }

    static string TextOf(RpcException error) => JsonDocument.Parse(error.Status.Detail).RootElement.GetProperty("message").GetString()!;

    static MethodDescriptor MethodOf(string service, string name) =>
        Methods.First(method => method.Name == name && method.Service.FullName == service);

    static string NameOf(MethodDescriptor method) => $"{method.Service.FullName}/{method.Name}";

    static bool IsIn(HashSet<string> list, MethodDescriptor method) =>
        list.Contains(NameOf(method)) || list.Contains(method.Service.FullName);

    static bool IsOverridden(MethodDescriptor method) => ServiceRoutes.All.Any(type =>
        ServiceRoutes.ContractOf(type)!.GetProperty("Descriptor")!.GetValue(null) == method.Service
            && type.GetMethod(method.Name)!.DeclaringType == type);

    /// <summary>All that the client makes.</summary>
    static IEnumerable<(string Service, string Method)> Calls() =>
        from method in Methods
        where !IsIn(CallLists.Unused, method)
        select (method.Service.FullName, method.Name);
}
