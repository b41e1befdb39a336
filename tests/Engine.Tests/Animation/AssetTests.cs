/*
 * Checks timelines that are loaded from asset files and timelines that play sounds. The first test
 * loads a movie from an in-memory bundle, compares what was parsed, then plays it to its end; the
 * second builds a timeline in code and counts the sounds heard in the mixed output. Both start a
 * headless phone first and move time on only through its Run and Step, so the order of calls
 * decides what each assertion sees.
 */
using Engine.Tests.Assets;
using Engine.Tests.Audio;

namespace Engine.Tests.Animation;

public sealed class AssetTests
{
    /// <summary>
    /// The files refer to one another by name: movie uses draw and balloon, and both of these use
    /// wave. The LoopSpan element becomes the span action of that name, with its loop attribute
    /// filling the Loop field.
    /// </summary>
    static readonly Bundle Movies = TestBundle.Of(
        ("wave.xml", """
            <Clip name="0-0-000_wave" length="1.2"> <curve of="b_ALB.angles.z" keys="0 0, 0.6 40, 1.2 0"/>
              <curve of="hat.active" keys="0 false, 0.5 true"/>
              <event time="0.1" name="AddObject" text="3@b_Action@avorin/fan/fan"/> </Clip>
            """),
        ("balloon.xml", """
            <Controller start="Hide"> <state name="Hide" clip="wave"/> <state name="Idle" clip="wave" loop="true"/>
              <go from="Hide" to="Idle" when="show" fade="0.1"/> <go from="Idle" to="Hide" when="!show"/> </Controller>
            """),
        ("draw.xml", """
            <TimelineAsset> <track name="Long"> <track name="Pelorin1"> <span start="0" clip="wave"/>
              <span start="3" clip="wave"/> </track> </track>
              <marker time="7" text="end"/>
              <track name="Control"> <span name="again" start="5" length="1"> <LoopSpan loop="3"/> </span> </track> </TimelineAsset>
            """),
        ("movie.xml", """
            <Timeline name="movie" asset="draw"> <bind track="Pelorin1" to="body1/bone"/>
              <Node name="body1"> <Animator name="bone" controller="balloon"> <Node name="b_ALB"/>
                <Node name="hat"/> </Animator> </Node> </Timeline>
            """));

    [Fact]
    public void Movies_play_as_their_files_tell()
    {
        using var phone = Headless.Start();
        var movie = Movies.Load("movie").Clone().Get<Timeline>()!;
        var bone = movie.Node.Find("body1/bone")!;
        Assert.Equal(("Hide", 1.2), (bone.Get<Animator>()!.Now().Name, bone.Get<Animator>()!.Now().Length));
        Assert.Equal(["0-0-000_wave"], bone.Get<Animator>()!.Controller!.Clips.Select(clip => clip.Name));
        // The duration is 7 because the marker at 7 lies behind the last spans, which end at 3 +
        // 1.2 = 4.2 and 5 + 1 = 6.
        Assert.Equal(("3@b_Action@avorin/fan/fan", 7.0), (movie.Find("Pelorin1")!.Spans[0].Clip!.Events[0].Text, movie.Duration));
        // A span without a name of its own takes that of its clip.
        Assert.Equal(("again", "0-0-000_wave"), (movie.Find("Control")!.Spans[0].Name, movie.Find("Pelorin1")!.Spans[0].Name));

        movie.Play();
        phone.Run(0.6);
        phone.Step();
        Assert.Equal((40, true), (MathF.Round(bone.Find("b_ALB")!.Angles.Z), bone.Find("hat")!.Active));

        // The span from 5 to 6 plays three times, so the 7 seconds take 9 to play: at about 8.6
        // the movie still runs, at about 9.1 it has ended.
        phone.Run(8);
        Assert.True(movie.Playing);
        phone.Run(0.5);
        Assert.False(movie.Playing);
    }

    [Fact]
    public void Sounds_overlap_begin_in_the_middle_after_a_jump_and_outlast_a_hold()
    {
        using var phone = Headless.Start();
        global::Engine.Audio.Gain = 1;  // the program's own bundle raises it, which another test may have opened
        var sound = AudioClip.Decode(Ogg.Write([.. Enumerable.Repeat(0.25f, 48000)]))!;
        var movie = new Node("movie").Add<Timeline>();
        movie.Asset = new([new("Audio", new Span { Start = 1 }, new Span { Start = 1.5, Length = 1 })]);
        foreach (var span in movie.Find("Audio")!.Spans) span.Sound = sound;
        Assert.Equal(2.5, movie.Duration);

        movie.Play();
        // The sounds last from 1 to 2 and from 1.5 to 2.5. The calls add up, so they listen at
        // 0.5, 1.3, 1.7, 2.2 and 2.7.
        Assert.Equal([0, 1, 2, 1, 0], [Loudness(0.5), Loudness(0.8), Loudness(0.4), Loudness(0.5), Loudness(0.5)]);

        movie.Play();
        movie.Time = 1.75;
        Assert.Equal(2, Loudness(0.1));
        movie.Time = 0.5;
        Assert.Equal(0, Loudness(0.1));
        // Entering at 1.25 leaves about 0.75 seconds of the first sound. With the speed at 0 it
        // still plays half a second later and has run out after a whole one.
        movie.Time = 1.25;
        phone.Step();
        movie.Speed = 0;
        Assert.Equal([1, 0], [Loudness(0.5), Loudness(0.5)]);
        movie.Speed = 1;
        movie.Time = 1.75;
        phone.Step();
        movie.Stop();
        Assert.Equal(0, Loudness(0.1));

        // How many of the sounds play at the end of these seconds.
        int Loudness(double seconds)
        {
            phone.Run(seconds);
            var output = new float[200];
            Engine.Audio.Mix(output);
            // Each sound is a constant 0.25 at gain 1, so the last sample times 4 is their number.
            return (int)MathF.Round(output[199] * 4);
        }
    }
}
