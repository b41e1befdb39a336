namespace Client.Tests.Shell;

using Engine;
using Grpc.Core;
using Varnel.Ostrel;

/// <summary>
/// A phone with the game's layers and nothing else. Made in the test itself: the runner has contexts of its own around constructors.
/// </summary>
sealed class Screens : IDisposable
{
    public Screens()
    {
        Phone = Headless.Start();
        Loop.Failed += Hear;
        var root = new Node("layers");
        root.KeepAcrossScenes();
        Layers = new(new() { Parent = root, DefaultResolution = new(Screen.Width, Screen.Height) });
    }

    public Headless Phone { get; }
    public LayerHandler Layers { get; }
    public List<Exception> Failures { get; } = [];

    public void Dispose()
    {
        Loop.Failed -= Hear;
        Phone.Dispose();
    }

    /// <summary>Nothing here calls a server: what a call reports is left from an earlier test.</summary>
    void Hear(Exception failure)
    {
        if (failure is not RpcException) Failures.Add(failure);
    }
}
