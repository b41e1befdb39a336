/*
 * Draws a wall under coloured global lights and reads back a pixel to see which light is in force.
 */
namespace Client.Tests.App;

using Engine;
using Varnel.Ostrel;

public sealed class RenderServiceTests
{
    [Fact]
    public void One_light_tints_the_world_and_another_takes_over_when_it_goes()
    {
        using var phone = Headless.Start();
        var camera = new Node("camera").Add<Camera>();
        camera.Target = RenderTarget.Rent(8, 8);
        new Box("wall") { Grow = new(100) }.Add<Image>();
        var render = new RenderService();
        Light("dawn", new(255, 0, 0));
        var dusk = Light("dusk", new(0, 0, 255));

        // The light made last wins over "dawn".
        render.UpdateCurrentSceneLights();
        Assert.Equal(new(0, 0, 255), Seen());

        render.SetAdditionalGlobalLight(camera.Node);
        // Asked twice for the same node, yet a single delete below brings the blue light back.
        render.SetAdditionalGlobalLight(camera.Node).Color = new Rgba(0, 255, 0);
        Assert.Equal(new(0, 255, 0), Seen());

        render.DelAdditionalGlobalLight();
        Assert.Equal(new(0, 0, 255), Seen());

        // The service is told before the node is destroyed, so that it can pass the world on to
        // "dawn".
        render.DeleteCheckGlobalLight(dusk);
        dusk.Destroy();
        Assert.Equal(new(255, 0, 0), Seen());
        Assert.Single(Scenes.Roots.SelectMany(root => root.Below<GlobalLight>()), light => light.Enabled);

        // Pixel 36 of the 8 by 8 picture is row 4, column 4 (4 × 8 + 4), near the middle.
        Rgba Seen() => camera.Target.Read().Pixels[36];
    }

    static Node Light(string name, Rgba color)
    {
        var light = new Node(name).Add<GlobalLight>();
        light.Color = color;
        return light.Node;
    }
}
