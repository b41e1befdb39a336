namespace Varnel.Ostrel.Server.Tests;

using System.Reflection;
using System.Text.Json;
using Grpc.Core;

public sealed class EveryCallTests
{
    static readonly Marshaller<byte[]> Bytes = Marshallers.Create(bytes => bytes, bytes => bytes);

    /// <summary>A client shows a refusal's text to the player; anything else throws the player into the title.</summary>
    [Theory]
    [InlineData(NewPlayer.Tutorial)]
    [InlineData(NewPlayer.Room)]
    public async Task An_empty_request_of_a_new_player_is_answered_or_refused_with_a_text(NewPlayer start)
    {
        await using var world = await TestWorld.StartAsync(options => options with { NewPlayer = start });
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

    static string TextOf(RpcException error) => JsonDocument.Parse(error.Status.Detail).RootElement.GetProperty("message").GetString()!;

    /// <summary>The calls that the registered services have methods of their own for.</summary>
    static IEnumerable<(string Service, string Method)> Calls() =>
        from service in Services.All
        let type = service.Value.Method.GetGenericArguments().Single()
        from method in type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        select (service.Key, method.Name);
}
