/*
 * Compares the engine with plain painting while a long list scrolls. OpenAsync builds the list on
 * a canvas of its own, then Run goes through the same 60 positions twice: once to record a
 * PlainPicture of each, and once to time the engine. The plain side only paints the recorded
 * pictures.
 */
using System.Text;
using Engine;

namespace Bench;

/// <summary>A list of 10,000 rows that runs over the home.</summary>
static class LongList
{
    const int frames = 60;

    public static Result Run(Headless phone)
    {
        var opening = OpenAsync();
        // The phone has to run for the loading to finish, so Result is read only after that.
        phone.Until(() => opening.IsCompleted);
        var list = opening.Result;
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

        // Sets the place from the frame number instead of adding to it, so both passes show the
        // same rows: 100,000 for frame 0 and 101,475 for frame 59.
        void Move(int frame) => list.Content.Shift = new(0, 100_000 + frame * 25);
    }

    static async Task<ScrollView> OpenAsync()
    {
        // Packs the embedded layout into a bundle in memory, so that it goes through the usual
        // loading of a bundle.
        var writer = new BundleWriter("bench");
        using var text = new StreamReader(typeof(LongList).Assembly.GetManifestResourceStream("List.xml")!);
        writer.Add("List.xml", Encoding.UTF8.GetBytes(text.ReadToEnd()));
        var bundle = await Bundle.LoadAsync(new MemoryStream(writer.ToArray()));

        var canvas = new Box("list").Add<Canvas>();
        // A high order, to lie over the home's own canvases.
        canvas.Order = 1000;
        var scroll = (await bundle!.LoadAsync<Node>("List"))!.Clone(canvas.Node).Find("scroll")!;
        scroll.Add<FriendList>().Fill(10_000);
        return scroll.Get<ScrollView>()!;
    }
}
