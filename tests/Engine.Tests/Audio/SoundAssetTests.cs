/*
 * Loads sounds out of bundles built in memory and plays them. Loading finishes only while the
 * phone runs, so each test waits with phone.Until before it awaits the result.
 */
namespace Engine.Tests.Audio;

public sealed class SoundAssetTests : IDisposable
{
    readonly Headless phone = Headless.Start();

    public void Dispose() => phone.Dispose();

    [Fact]
    public async Task Templates_name_their_clip_and_group()
    {
        Mixer.Add("Master/Bgm");
        var bundle = Open(("tune.ogg", Ogg.Write(Ogg.Rising(1))),
            ("room.xml", """<Node name="room"><AudioSource clip="tune" output="Master/Bgm" loop="true"/></Node>"""u8.ToArray()));
        var load = bundle.LoadAsync<Node>("room");
        Assert.True(phone.Until(() => load.IsCompleted));

        var source = (await load)!.Clone().Get<AudioSource>()!;
        source.Play();
        phone.Run(2.5);

        Assert.Equal(("tune", "Master/Bgm"), (source.Clip!.Name, source.Output!.Path));
        // The clip lasts 1 s and loops, so 2.5 s of playing end in the middle of the third round.
        Assert.Equal(0.5f, source.Time, 0.001f);
    }

    [Fact]
    public async Task No_take_of_a_sound_is_heard_twice_in_a_row()
    {
        var writer = new BundleWriter("test");
        // Three takes under one name, told apart by their constant levels.
        writer.AddSound("tap", [.. new[] { 0.1f, 0.2f, 0.3f }.Select(level => Ogg.Write([.. Enumerable.Repeat(level, 4800)]))]);
        var load = Bundle.Open(writer.ToArray())!.LoadAsync<AudioClip>("tap");
        Assert.True(phone.Until(() => load.IsCompleted));
        var source = new Node("finger").Add<AudioSource>();
        source.Clip = await load;

        var heard = new List<double>();
        for (var i = 0; i < 6; i++)
        {
            source.Play();
            // 2,400 values are 1,200 stereo samples, a quarter of a take, so its level still
            // sounds at the end of the block. The 0.2 s that follow let the take run out.
            var block = new float[2400];
            Engine.Audio.Mix(block);
            heard.Add(Math.Round(block[^1], 1));
            phone.Run(0.2);
        }

        Assert.Equal(3, heard.Distinct().Count());
        // Pairs each level with the next one heard; a repeat later on is allowed.
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public async Task A_damaged_sound_loads_as_null()
    {
        var load = Open(("tune.ogg", [1, 2, 3])).LoadAsync<AudioClip>("tune");
        Assert.True(phone.Until(() => load.IsCompleted));
        Assert.Null(await load);
    }

    static Bundle Open(params (string Path, byte[] Content)[] files)
    {
        var writer = new BundleWriter("test");
        foreach (var (path, content) in files) writer.Add(path, content);
        return Bundle.Open(writer.ToArray())!;
    }
}
