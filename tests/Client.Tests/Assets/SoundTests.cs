/*
 * Plays music and effects through a SoundHandler on a phone without a screen and checks what is
 * heard. Time passes only as the tests run the phone or the ear, so positions in a piece can be
 * worked out to a fraction of a second. The constructor takes the built-in clips and puts them
 * into the cache from which the handler gets its sounds by name. Tests look at the position, the
 * name of the current music, the loudness and the list of music that was let go.
 */
namespace Client.Tests.Assets;

using Corvel.Asset;
using Engine;
using R3;
using Varnel.Ostrel;

public sealed class SoundTests : IDisposable
{
    /// <summary>
    /// The clip in the field music has this name too, so tests may ask for it either way.
    /// </summary>
    const string Title = "bgm_opening";

    readonly Headless phone = Headless.Start();
    readonly SoundWaiter clips = new();
    readonly SoundHandler sounds;
    readonly AudioClip music, start, third;
    readonly List<string> stopped = [];

    /// <summary>
    /// The clips have to be loaded and cached before a test asks for one by name. Single also
    /// demands that exactly one piece of music is built in.
    /// </summary>
    public SoundTests()
    {
        var load = Bundle.Builtin.LoadAsync<IncludeSoundAssets>("Config/IncludeSoundAssets");
        phone.Until(() => load.IsCompleted);
        var included = load.Result!;
        music = included.BgmAssets.Single();
        start = included.SeAssets[0];
        third = included.SeAssets[1];
        clips.SetCache(SoundGroup.Bgm, included.BgmAssets);
        clips.SetCache(SoundGroup.SystemSe, included.SeAssets);
        sounds = new(new Node("sounds"), clips, new(""), 1, 1, 1, 1);
        // Gathers the names of music that was let go, in that order.
        sounds.StopBgmObservable.Subscribe(stopped.Add);
    }

    public void Dispose()
    {
        sounds.Dispose();
        phone.Dispose();
    }

    /// <summary>
    /// The position in seconds: the progress is a share of the whole clip, so it is multiplied by
    /// the clip's length.
    /// </summary>
    float Place => sounds.CurrentBgmNormalizedProgress.CurrentValue.Clip * music.Length;

    [Theory]
    [InlineData(false, 5, 8)]
    [InlineData(true, 0, 5)]
    public void A_fading_loop_goes_on_with_its_section_or_with_the_whole_piece(bool whole, float from, float to)
    {
        // The section lasts 3 of the 5 seconds that are run. After it the place is about 7 if the
        // section repeats and about 2 if the whole piece starts over.
        sounds.PlayBgmLoopWithFade(music, startAt: 5, endAt: 8, restartClipAfterLoop: whole);
        phone.Run(5);

        Assert.InRange(Place, from + 0.1f, to);
    }

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(100, 200_000, true)]
    public void A_looping_sound_plays_its_tail_if_it_has_one(int loopStart, int loopEnd, bool tail)
    {
        var root = new Node("loop");
        var sound = new LoopSeSource(root, mixerGroup: null);
        sound.Play(music, loopStart, loopEnd);
        phone.Run(1);
        sound.Stop();

        var source = root.Get<AudioSource>()!;
        // Nothing runs between Stop and these lines, so the source stands exactly at the loop's
        // end, where the tail begins. With 0 and 0 there is no tail and the source is silent.
        Assert.Equal(tail, source.Playing);
        Assert.Equal(loopEnd, source.Sample);
    }

    [Fact]
    public void Music_that_a_third_piece_cuts_off_while_it_fades_is_let_go_too()
    {
        sounds.PlayBgm(music);
        phone.Run(2);
        sounds.PlayBgm(start);
        // Short enough that the first piece is still fading out when the third one comes.
        phone.Run(0.2);
        sounds.PlayBgm(third);
        phone.Run(2);

        Assert.Equal([music.Name, start.Name], stopped);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(3)]
    public void Music_that_comes_back_begins_anew(double away)
    {
        sounds.PlayBgm(Title);
        phone.Run(5);
        sounds.PlayBgm(start);
        phone.Run(away);
        sounds.PlayBgm(Title);
        phone.Run(1);

        // One second after its return the piece is at 1, not at 6 or later, however long it was
        // away.
        Assert.Equal(1, Place, 0.1f);
    }

    [Fact]
    public void Music_goes_on_where_it_was_paused_also_when_the_pause_ends_at_once()
    {
        sounds.PlayBgm(Title);
        phone.Run(3);
        // Asking for the piece that is already playing must not restart it.
        sounds.PlayBgm(Title);
        Assert.Equal(3, Place, 0.1f);

        sounds.PauseBgmLoop();
        phone.Run(2);
        Assert.Equal(0, Ear.Loudness(0.1));
        sounds.UnpauseBgmLoop();
        phone.Run(1);
        // 3 seconds before the pause, half a second that plays on while it fades out, and 1 after
        // it make 4.5.
        Assert.Equal(4.5f, Place, 0.1f);

        sounds.PauseBgmLoop();
        phone.Run(0.2);
        sounds.UnpauseBgmLoop();
        phone.Run(1.8);
        // This pause ends within the fade, so no time is lost: 4.5 + 0.2 + 1.8 = 6.5.
        Assert.Equal(6.5f, Place, 0.1f);
        Assert.Empty(stopped);
        Assert.InRange(Ear.Loudness(0.5), 0.005, 1);

        sounds.PlayBgm(start);
        phone.Run(2);
        sounds.PlayBgm(Title);
        phone.Run(1);
        Assert.Equal(1, Place, 0.1f);
    }

    [Fact]
    public void Music_that_is_asked_for_again_after_a_pause_plays_on()
    {
        sounds.PlayBgm(music);
        phone.Run(2);
        sounds.PauseBgmLoop();
        phone.Run(1);
        sounds.UnpauseBgmLoop();
        phone.Run(1);
        sounds.PlayBgm(music);
        phone.Run(0.5);

        // 2 seconds, half a second of fading into the pause, 1 after it and 0.5 after the second
        // request make 4. A restart would give 0.5.
        Assert.Equal(4, Place, 0.1f);
    }

    [Fact]
    public void Music_that_is_asked_for_again_while_it_fades_into_a_pause_plays_on()
    {
        sounds.PlayBgm(Title);
        phone.Run(2);
        sounds.PauseBgmLoop();
        phone.Run(0.2);
        // Comes while the fade is still running, so the new request must also overrule the pause
        // that is on its way.
        sounds.ClearBgmPauseCache();
        sounds.PlayBgm(Title);
        phone.Run(2);

        Assert.Equal(Title, sounds.CurrentBgmClipName);
        Assert.NotEqual(0, Ear.Loudness(0.5));
    }

    [Fact]
    public void A_room_item_gives_its_music_and_playing_on_costs_nothing()
    {
        var box = new Node("music box");
        box.Add<MusicBox>().SoundAsset = music;
        using var player = new SoundHandler(new Node("sounds"), clips, new Shelf(Observable.Return<Node?>(box)), 1, 1, 1, 1);

        // The shelf has nothing under this id, so no music starts.
        player.PlayBgm("1-2-9-P");
        Assert.Equal("", player.CurrentBgmClipName);
        player.PlayBgm("1-2-3-P");
        phone.Run(2);

        Assert.Equal(Title, player.CurrentBgmClipName);
        // Throws away the figures gathered while loading, so that the next call covers only the
        // second of steady play.
        phone.TakeStats();
        phone.Run(1);
        Assert.Equal(0, phone.TakeStats().MedianBytes);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Of_music_that_is_still_loading_only_the_last_wish_counts(bool byClip)
    {
        // Lets the test decide when the item arrives, here after the second wish. Its box holds
        // another clip, so a late arrival that won would show in the name.
        using var loaded = new Subject<Node?>();
        using var player = new SoundHandler(new Node("sounds"), clips, new Shelf(loaded), 1, 1, 1, 1);
        var box = new Node("music box");
        box.Add<MusicBox>().SoundAsset = start;

        player.PlayBgm("1-2-3-P");
        if (byClip) player.PlayBgm(music);
        else player.PlayBgm(Title);
        phone.Run(0.1);
        loaded.OnNext(box);
        phone.Run(0.1);

        Assert.Equal(Title, player.CurrentBgmClipName);
    }

    sealed class MusicBox : Component, ISoundItem
    {
        public AudioClip? SoundAsset { get; set; }
    }

    /// <summary>
    /// Gives the item for one id and null at once for others.
    /// </summary>
    sealed class Shelf(Observable<Node?> item) : AssetWaiter<Node>("")
    {
        public override Observable<Node?> LoadAsync(string id, string variant) => id == "1-2-3-P" ? item : Observable.Return<Node?>(null);
    }

    [Fact]
    public void A_section_plays_once_before_the_whole_clip_loops()
    {
        sounds.PlayBgm(music, startAt: 10, endAt: 12, restartClipAfterLoop: true);
        phone.Run(1);
        Assert.Equal(11, Place, 0.05f);
        // At 11 in a section from 10 to 12 half of it is over.
        Assert.Equal(0.5f, sounds.CurrentBgmNormalizedProgress.CurrentValue.Section, 0.05f);

        phone.Run(2);
        // The section ends after 2 of the 3 seconds, and the whole clip has then played for 1.
        // Another full length leads back to the same place.
        Assert.Equal(1, Place, 0.05f);
        phone.Run(music.Length);
        Assert.Equal(1, Place, 0.05f);
    }

    [Fact]
    public void A_piece_that_plays_once_makes_way_for_the_usual_music()
    {
        sounds.PlayBgmOneShot(music, 5, 8, "se_start");
        // Cached only after the call, so the name of the next piece has to be looked up later,
        // when its turn comes.
        clips.SetCache(SoundGroup.Bgm, [start]);
        phone.Run(1.9);
        Assert.Equal(Title, sounds.CurrentBgmClipName);

        // The piece lasts 3 seconds, from 5 to 8. Its successor takes over between 1.9 and 2.2,
        // about a second before the end, but the old one is reported as stopped only when it is
        // over.
        phone.Run(0.3);
        Assert.Equal("se_start", sounds.CurrentBgmClipName);
        Assert.Empty(stopped);
        phone.Run(1);
        Assert.Equal([Title], stopped);
    }

    [Fact]
    public void Sounds_of_the_program_are_heard_again_after_their_memory_was_given_back()
    {
        clips.Compress();
        clips.SetCache(SoundGroup.SystemSe, [start]);

        sounds.PlaySystemSe("se_start");
        phone.Step();

        Assert.NotEqual(0, Ear.Loudness(0.1));
    }

    [Fact]
    public void Effects_are_silent_while_a_scene_loads_and_the_oldest_gives_way()
    {
        sounds.PlaySystemSe("se_start");
        phone.Step();
        sounds.StopAll();
        // After StopAll a request has to stay silent until Restart is called.
        sounds.PlaySystemSe("se_start");
        Ear.Hear(0.0125);
        Assert.Equal(0, Ear.Loudness(0.1));

        sounds.Restart();
        for (var i = 0; i < 5; i++)
        {
            sounds.Play(SoundGroup.SystemSe, "se_popup", loop: true);
            phone.Run(0.05);
        }
        Assert.InRange(Ear.Loudness(0.1), 0.001, 1);
        // One Stop by name silences all the looping copies.
        sounds.Stop(SoundGroup.SystemSe, "se_popup");
        phone.Run(0.6);
        Assert.Equal(0, Ear.Loudness(0.1));
        Assert.Throws<NotSupportedException>(() => sounds.Stop(SoundGroup.Bgm, Title));
    }

    [Fact]
    public void Sounds_that_were_stopped_keep_no_place_from_others()
    {
        clips.SetCache(SoundGroup.CharacterSe, [start, third]);
        sounds.Play(SoundGroup.CharacterSe, start.Name, loop: true);
        sounds.Play(SoundGroup.CharacterSe, third.Name, loop: true);
        phone.Run(0.1);
        sounds.Stop(SoundGroup.CharacterSe, start.Name);
        sounds.Stop(SoundGroup.CharacterSe, third.Name);
        // Follows the two stops without a step between, so their places have to be free at once.
        sounds.Play(SoundGroup.CharacterSe, start.Name, loop: true);
        phone.Run(0.3);

        Assert.NotEqual(0, Ear.Loudness(0.1));
    }

    [Fact]
    public void Two_jingles_sound_together_and_for_a_third_the_oldest_ends_at_once()
    {
        clips.SetCache(SoundGroup.Jingle, [start, third]);
        var told = new List<string>();
        // Heard is static, so it is set back to null before the assertions.
        Engine.Audio.Heard = told.Add;
        sounds.PlayJingle(start.Name);
        phone.Run(0.2);
        sounds.PlayJingle(third.Name);
        phone.Run(0.5);
        for (var i = 0; i < 2; i++) sounds.PlayJingle(third.Name);
        phone.Run(0.05);
        Engine.Audio.Heard = null;

        // The first run of the third clip is over before the loop adds two more. The second of
        // these finds two jingles playing, and the older one, start, ends within 0.05 seconds.
        // Only the first two words of each line are compared.
        string begins = $"{third.Name} from", ends = $"{third.Name} ends";
        Assert.Equal(
            [$"{start.Name} from", begins, ends, begins, begins, $"{start.Name} ends"],
            told.Select(line => string.Join(' ', line.Split(' ')[..2])));
    }

    [Fact]
    public void A_minimised_window_falls_silent_and_one_without_the_focus_plays_on()
    {
        sounds.PlayBgm(music);
        // The three calls below build on each other, so their order matters.
        double After(Action change)
        {
            change();
            phone.Run(2);
            Ear.Hear(0.1);  // in which the loudness follows
            return Ear.Loudness(1);
        }

        Assert.InRange(After(() => phone.Focus(focused: false)), 0.005, 1);
        Assert.Equal(0, After(() => phone.Minimise(minimised: true)));
        Assert.InRange(After(() => phone.Minimise(minimised: false)), 0.005, 1);
    }

    [Fact]
    public void Mutes_count_and_loudness_follows_the_settings()
    {
        sounds.PlayBgm(music, 10, 12);
        phone.Run(3);
        double Now()
        {
            // Past the section's end, so that each time the same is heard.
            Ear.Hear(2);
            phone.Step();
            return Ear.Loudness(1.9);
        }
        // Half the setting gives about 0.316 of the loudness, not 0.5, so the scale is not linear.
        var full = Now();
        sounds.Volume.Bgm = 0.5f;
        var half = Now();
        // Two mutes and one release leave one mute, so the volume reads 0. The second release
        // brings back the 0.5 set before.
        sounds.Volume.SetMute(true, Volume.Type.Bgm);
        sounds.Volume.SetMute(true, Volume.Type.Bgm);
        sounds.Volume.SetMute(false, Volume.Type.Bgm);

        Assert.Equal(0.316, half / full, 0.02);
        Assert.Equal((0, 0), (sounds.Volume.Bgm, Now()));
        sounds.Volume.SetMute(false, Volume.Type.Bgm);
        Assert.Equal(0.5f, sounds.Volume.Bgm);
        Assert.NotEqual(0, Now());
    }
}
