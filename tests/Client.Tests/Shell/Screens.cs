namespace Client.Tests.Shell;

using Engine;
using Varnel.Ostrel;

/// <summary>
/// A phone with the game's layers and nothing else. Made in the test itself: the runner has contexts of its own around constructors.
/// </summary>
sealed class Screens : IDisposable
{
    public Screens()
    {
        Phone = Headless.Start();
        Loop.Failed += Failures.Add;
        var root = new Node("layers");
        root.KeepAcrossScenes();
        Layers = new(new() { Parent = root, DefaultResolution = new(Screen.Width, Screen.Height) });
    }

    public Headless Phone { get; }
    public LayerHandler Layers { get; }
    public List<Exception> Failures { get; } = [];

    public void Dispose()
    {
        Loop.Failed -= Failures.Add;
        Phone.Dispose();
    }
}
