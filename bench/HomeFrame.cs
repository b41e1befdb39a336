using Engine;
using Showcase;

namespace Bench;

/// <summary>The room with both avatars and the home's interface, all of it painted anew in each frame.</summary>
static class HomeFrame
{
    const int frames = 60;

    public static Result Run(Headless phone)
    {
        Open(phone);
        var easel = new Easel();
        var pictures = Enumerable.Range(0, frames).Select(_ => Next(phone)).ToArray();
        var result = Result.Compare("home with two avatars", frames, _ =>
        {
            phone.Step();
            easel.Engine();
        }, frame => easel.Plain(pictures[frame].Paint));
        easel.Save("home");
        return result;
    }

    public static void Open(Headless phone)
    {
        if (Scenes.Roots.Count > 0) return;

        Scenes.LoadAsync("Showcase").Forget();
        Opening.FurnishAsync().Forget();
        phone.Run(3);
    }

    public static PlainPicture Next(Headless phone)
    {
        phone.Step();
        return PlainPicture.Of(Painting.Paint);
    }
}
