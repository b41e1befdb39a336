using Desktop;
using Engine;

namespace Bench;

/// <summary>The game's own room with both avatars, a pet and the home's interface, all of it painted anew in each frame.</summary>
static class HomeFrame
{
    const int frames = 60;

    public static Result Run(Headless phone)
    {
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

    /// <summary>Starts the whole game, and measures once a new player has arrived in the room.</summary>
    public static Result InRoom(Func<Headless, Result> measure)
    {
        Result? result = null;
        var console = Console.Out;
        var steps = new StringWriter();
        Console.SetOut(steps);
        Drive.Run(["enter", "furnish 1043-1-014-P 1043-1-015-P", "step 8"], afterwards: drive => result = measure(drive.Phone));
        Console.SetOut(console);
        return result ?? throw new InvalidOperationException($"The room didn't open:\n{steps}");
    }

    public static PlainPicture Next(Headless phone)
    {
        phone.Step();
        return PlainPicture.Of(Painting.Paint);
    }
}
