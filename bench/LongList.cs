using Engine;

namespace Bench;

/// <summary>A list of 10,000 rows that runs over the home.</summary>
static class LongList
{
    const int frames = 60;

    public static Result Run(Headless phone)
    {
        HomeFrame.Open(phone);
        phone.Tap("friends");
        phone.Run(1);
        var list = Scenes.Roots.SelectMany(root => root.Below<ScrollView>()).Last();
        var easel = new Easel();
        var pictures = Enumerable.Range(0, frames).Select(frame =>
        {
            Move(frame);
            return HomeFrame.Next(phone);
        }).ToArray();
        var result = Result.Compare("list of 10,000 rows, running", frames, frame =>
        {
            Move(frame);
            phone.Step();
            easel.Engine();
        }, frame => easel.Plain(pictures[frame].Paint));
        easel.Save("list");
        return result;

        void Move(int frame) => list.Content.Shift = new(0, 100_000 + frame * 25);
    }
}
