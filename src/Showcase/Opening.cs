using Engine;

namespace Showcase;

static class Opening
{
    /// <summary>Puts the room and the interface over it into the scene as soon as that has loaded.</summary>
    public static async Task FurnishAsync()
    {
        await Wait.Until(() => Scenes.Roots.Count > 0);
        var scene = Scenes.Roots[0];
        new Node("room", scene).Add<Room>();
        new Node("sounds", scene).Add<Sounds>();
        var canvas = new Box("interface", scene);
        canvas.Add<Canvas>();
        (await Bundle.Builtin.LoadAsync<Node>("showcase/Home"))!.Clone(canvas).Add<Home>();
    }
}
