/*
 * Starts a local server on an empty temporary folder and connects a phone to its assets, so that
 * tests can create avatars from the built content. The constructor loads the manifest and hands
 * AvorinCreator its manager before Create can be called.
 */
namespace Client.Tests.Avatar;

using Client.Tests.Assets;
using Corvel;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server;
using Varnel.Ostrel.Server.Room;

/// <summary>The avatar creator on the built content, as the local server hands it out.</summary>
sealed class Wardrobe : IDisposable
{
    readonly string data = Directory.CreateTempSubdirectory("server-").FullName;
    readonly LocalServer server;

    public Wardrobe()
    {
        server = LocalServer.StartAsync(new ServerOptions { Data = data }).Result;
        Phone = new(server.WebAddress + "/assets", AssetHelper.GetPasswordAsync().Result.ToPlainText());
        Phone.Await(Phone.Assets.LoadManifestAsync());

        var personalities = new PersonalityMasterRepository();
        personalities.UpdateMaster(server.World.Content.Table<PersonalityMasterList>(), 1);
        AvorinCreator.SetManager(Phone.Assets, new SoundLog(), personalities.CreateConfig);
    }

    public AssetPhone Phone { get; }

    public Coordinate Look(string name) => server.World.Content.Look(name);

    public Avorin Create(Coordinate outfit, Node? parent = null) => Phone.Await(AvorinCreator.CreateSingleAsync(outfit, parent));

    public void Dispose()
    {
        // The phone goes first because it talks to the server, and the folder last because the
        // server works in it. Task.Run keeps the blocking wait from deadlocking on the caller's
        // synchronization context.
        Phone.Dispose();
        Task.Run(async () => await server.DisposeAsync()).Wait();
        Directory.Delete(data, recursive: true);
    }
}
