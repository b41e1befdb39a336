namespace Client.Tests.Framework;

using Corvel.Layer;
using Corvel.UI;
using Engine;

/// <summary>A bare screen for texts and fields.</summary>
sealed class TestLayer : Component, ISubLayer
{
    public int GetId() => Node.Id;

    /// <summary>Opens a screen and starts the texts' service with icons "[x]" and "[y]".</summary>
    public static TestLayer Open()
    {
        NativeTextService.Dispose();
        var dot = new Sprite(new Texture(8, 8), new(0, 0, 8, 8), default);
        NativeTextService.Init(
            new(Screen.Width, Screen.Height), new("[", "]", [new() { Key = "x", IconImage = dot }, new() { Key = "y", IconImage = dot }]));
        return new Box("canvas").Add<Canvas>().Node.Add<TestLayer>();
    }

    public T Place<T>(string name, float width, float height, Action<T>? fill = null) where T : Component, new()
    {
        var box = new Box(name) { Active = false, Grow = new(width, height) };
        var component = box.Add<T>();
        fill?.Invoke(component);
        box.SetParent(Node);
        box.Active = true;
        return component;
    }
}
