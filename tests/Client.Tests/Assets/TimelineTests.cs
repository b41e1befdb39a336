/*
 * Builds a small timeline as XML in a bundle held in memory, loads it and plays it for eight
 * seconds. Four markers lie in the middle of seconds 0 to 3, so the order in which they are logged
 * shows the path that the span under test made the timeline take.
 */
namespace Client.Tests.Assets;

using System.Text;
using Engine;
using Varnel.Ostrel;

public sealed class TimelineTests : IDisposable
{
    // Started by the test itself, whose context it must replace.
    Headless phone => field ??= Headless.Start();

    public void Dispose() => phone.Dispose();

    /// <summary>Spans of a second each; what each place sounds like is its marker.</summary>
    [Theory]
    [InlineData("""<span start="1" length="1"> <LoopSpan loop="3"/> </span>""", "0 1 1 1 2 3")]
    [InlineData("""<span start="1" length="1"> <EndSpan/> </span>""", "0 1 1 1 1 1 1 1")]
    [InlineData("""<span start="1" length="1"> <GotoSpan label="last" timing="start"/> </span>""", "0 3")]
    [InlineData("""<span start="0" length="1"> <GotoSpan label="last" timing="end"/> </span>""", "0 3")]
    [InlineData("""<span start="0" length="1"> <GotoSpan label="nowhere" timing="end"/> </span>""", "0 1 2 3")]
    public async Task Spans_steer_their_timeline(string span, string expected)
    {
        // A loop of 3 over second 1 logs its marker three times, and EndSpan repeats it until the
        // run ends, seven times in all. A jump to "last" lands at 3 and skips what lies between;
        // with an unknown label the timeline just plays on.
        var writer = new BundleWriter("test");
        writer.Add("movie.xml", Encoding.UTF8.GetBytes($"""
            <TimelineAsset>
              <track name="StateControl"> <span name="last" start="3" length="1"/> </track>
              <track name="Control"> {span} </track>
              <marker time="0.5" text="0"/> <marker time="1.5" text="1"/> <marker time="2.5" text="2"/> <marker time="3.5" text="3"/>
            </TimelineAsset>
            """));
        var load = Bundle.Open(writer.ToArray())!.LoadAsync<TimelineAsset>("movie");
        phone.Until(() => load.IsCompleted);
        var node = new Node("stage");
        var heard = node.Add<MarkerLog>().Heard;
        var timeline = node.Add<Timeline>();
        // The load is complete by now, so this await does not leave the thread.
        timeline.Asset = await load;

        timeline.Play();
        phone.Run(8);

        Assert.Equal(expected, string.Join(' ', heard));
    }
}
