namespace Client.Tests.App;

using System.Collections.Concurrent;
using Client.Tests.Framework;
using Engine;
using Grpc.Core;
using Varnel.Ostrel;
using Varnel.Ostrel.Server;

public sealed class WayInTests
{
    /// <summary>What a patient player presses, the first that is there.</summary>
    static readonly string[] buttons = ["yesButton", "okButton", "closeButton", "agreeButton", "startButton", "signupButton"];

    /// <summary>Nothing may stay on the screen for ever, whatever fails on the way.</summary>
    [Theory]
    [InlineData(StatusCode.FailedPrecondition, 400, "odd")]
    [InlineData(StatusCode.FailedPrecondition, 400, "ConcurrentRPCCallMaxCountLimit")]
    [InlineData(StatusCode.Internal, 500, "system_err")]
    public void A_patient_player_gets_into_the_room_although_each_call_fails_once(StatusCode status, int code, string name)
    {
        var folder = Directory.CreateTempSubdirectory("way-in-").FullName;
        var phone = Headless.Start();
        phone.Paints = false;
        Files.Use(folder);
        var asked = new ConcurrentDictionary<string, int>();
        var options = new ServerOptions
        {
            Data = Path.Combine(folder, "server"),
            NewPlayer = NewPlayer.Room,
            Log = line =>
            {
                if (line.StartsWith('/') && asked.AddOrUpdate(line.Split(' ')[0], 1, static (_, times) => times + 1) == 1)
                    throw new RpcException(new(status, $$"""{"statusCode":{{code}},"messageCode":"{{name}}","message":"no"}"""));
            },
        };
        var server = Start(options);
        try
        {
            var configuration = phone.Result(Bundle.Builtin.LoadAsync<Configuration>("config/Configuration"))!;
            configuration.ServerDefine.List.Insert(0, new(new("test", server.ApiAddress, false, $"{server.WebAddress}/assets", "", "", "", [server.WebAddress])));
            phone.Finish(Scenes.LoadAsync("Start"));
            for (var i = 0; i < 200 && !IsInRoom(); i++)
            {
                if (buttons.Select(phone.Find).FirstOrDefault(found => found != null) is { } button) phone.Tap(button.Center);
                phone.Run(0.7);
            }
            Assert.True(IsInRoom(), $"After {string.Join(", ", asked)}:\n{phone.Tree()}");
            Assert.True(asked.Count > 15);
        }
        finally
        {
            Stop(server);
            phone.Dispose();
            TimeUtility.Reset();
            Directory.Delete(folder, recursive: true);
        }
    }

    // On another thread, since the loop stands still meanwhile.
    static LocalServer Start(ServerOptions options) => Task.Run(() => LocalServer.StartAsync(options)).Result;

    static void Stop(LocalServer server) => Task.Run(async () => await server.DisposeAsync()).Wait();

    static bool IsInRoom() => ApplicationManager.Provider is { SceneHandler.CurrentScene: SceneType.Pot, LayerHandler: var layers }
        && !layers.ExistsCurtain() && !layers.AlreadyLoading() && !layers.HasAnySublayer(LayerType.System);
}
