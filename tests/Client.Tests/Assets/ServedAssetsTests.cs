/*
 * Starts a local server on an empty data folder for each test and lets a phone without a screen
 * download from it. The constructor loads the manifest, on which the later questions about bundle
 * names rest, and Dispose takes everything down in reverse. The tests go from single requests
 * through items, animations and sounds to the templates of the bundles. Work that is under way is
 * finished through phone.Await, and several tests end by asserting that the phone has gathered no
 * errors.
 */
namespace Client.Tests.Assets;

using Corvel;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server;

/// <summary>The built content as the local server hands it out.</summary>
public sealed class ServedAssetsTests : IDisposable
{
    const string Shirt = "1001-1-001-F", Chair = "1043-1-001-P";

    readonly string data = Directory.CreateTempSubdirectory("server-").FullName;
    readonly LocalServer server;
    readonly AssetPhone phone;

    /// <summary>
    /// The server comes first, since the phone needs its address.
    /// </summary>
    public ServedAssetsTests()
    {
        server = LocalServer.StartAsync(new ServerOptions { Data = data }).Result;
        phone = new(server.WebAddress + "/assets", AssetHelper.GetPasswordAsync().Result.ToPlainText());
        phone.Await(phone.Assets.LoadManifestAsync());
        Assert.Empty(phone.Errors);
    }

    /// <summary>
    /// The folder goes last, when neither the phone nor the server uses it any more.
    /// </summary>
    public void Dispose()
    {
        phone.Dispose();
        StopServer();
        Directory.Delete(data, recursive: true);
    }

    /// <summary>
    /// Runs on a pool thread, so that no continuation waits for the thread that is blocked here. A
    /// test may already have stopped the server before Dispose does it again, so a second call has
    /// to be harmless.
    /// </summary>
    void StopServer() => Task.Run(async () => await server.DisposeAsync()).Wait();

    [Theory]
    [InlineData("manifest/manifest_routes", 0)]
    [InlineData("no/such/file", 404)]
    public void A_queue_of_files_gives_a_text_or_its_status(string path, long status)
    {
        using var queue = new Corvel.Net.ParallelWebRequest<string>(server.WebAddress + "/assets", parallel: 1, timeout: 20);
        // Turns both outcomes into one number: 0 for a text that contains "hash", otherwise the
        // status of the error. FirstAsync subscribes at once, so this has to stand before the
        // request is added, or a quick answer could be lost.
        var answer = queue.DownloadedObservable.Where(file => file.Content.Contains("hash")).Select(_ => 0L)
            .Merge(queue.ErroredObservable.Select(error => error.Status))
            .FirstAsync();

        queue.AddRequest(new Corvel.Net.FileDownloader(path));

        Assert.Equal(status, phone.Await(answer));
    }

    [Fact]
    public void Items_and_their_pictures_arrive_by_id()
    {
        // An item's bundles are named by the first two numbers of its id, so 1001-1-001-F leads to
        // 1001-1 with an item bundle and two of thumbnails. The third id adds nothing to the six
        // names.
        var missing = phone.Assets.GetNotCachedItemAssetBundles([Shirt, Chair, "1-2-F"]).Order().ToArray();
        phone.Await(phone.Assets.LoadAssetBundlesAsync(missing));

        Assert.Equal(
            ["fashion/items/1001-1", "fashion/thumbs_l/1001-1", "fashion/thumbs_s/1001-1", "pot/items/1043-1", "pot/thumbs_l/1043-1",
                "pot/thumbs_s/1043-1"], missing);
        Assert.InRange(phone.Assets.CalcDownloadSize(missing), 0.1, 20);
        // The same question gives nothing now, because the bundles have been loaded in between.
        Assert.Empty(phone.Assets.GetNotCachedItemAssetBundles([Shirt, Chair]));
        Assert.Equal(Shirt, phone.Await(phone.Assets.SelfAvorinItem.LoadAsync(Shirt, "")).Single()!.Name);
        Assert.Equal(Chair, phone.Await(phone.Assets.PotItem.LoadAsync(Chair, "")).Single()!.Name);
        foreach (var size in Enum.GetValues<IconSize>())
            Assert.Equal(
                size == IconSize.S ? 160 : 400,
                phone.Await(phone.Assets.Sprite.LoadIconExAsync(IconType.Fashion, size, Shirt)).Single()!.Area.Width);
        Assert.Empty(phone.Errors);
    }

    [Fact]
    public void Whatever_an_avatar_does_by_its_perfume_has_a_clip_that_arrives()
    {
        var master = new PersonalityMasterRepository();
        master.UpdateMaster(server.World.Content.Table<PersonalityMasterList>(), 1);
        // Pairs each perfume with each animation type. An empty path means that there is no clip
        // for the pair, and pairs may share a clip, so the loop drops the empty ones and loads
        // each path once.
        var clips = from perfume in server.World.Content.Table<PersonalityMasterList>().List
                    from type in Enum.GetValues<AnimationType>()
                    select master.GetAnimationPath(perfume.Id, type);

        foreach (var path in clips.Where(path => path != "").Distinct().ToList())
        {
            var clip = phone.Await(phone.Assets.Animation.LoadAsync(path, "")).Single();
            Assert.Equal(path, clip?.Name);
            Assert.NotEqual(0, clip!.Length);
        }
        Assert.True(phone.Assets.Template.TryGetCache("0-0-08-F", out _), "the watering can comes with its clip");
        Assert.Empty(phone.Errors);
    }

    [Fact]
    public void No_personality_lacks_what_is_asked_for_by_name_and_those_who_act_together_end_together()
    {
        var table = server.World.Content.Table<PersonalityMasterList>();
        var master = new PersonalityMasterRepository();
        master.UpdateMaster(table, 1);
        // "and" binds more tightly than "or": these are the types after None up to Personality1,
        // and those from ItemInteract1 on. Types between the two ranges may lack a path.
        var named = Enum.GetValues<AnimationType>()
            .Where(type => type is > AnimationType.None and <= AnimationType.Personality1 or >= AnimationType.ItemInteract1);
        // Each inner array holds the roles of one shared action, whose clips must be equally long.
        AnimationType[][] groups =
        [
            .. AnimationTypeDefine.CoordinateActions, .. AnimationTypeDefine.BivarActions,
            .. AnimationTypeDefine.OtherPotIdleTalkAnimations, .. AnimationTypeDefine.OtherPotAnimations,
        ];

        foreach (var id in table.List.Select(perfume => perfume.Id))
        {
            Assert.All(named, type => Assert.NotEqual("", master.GetAnimationPath(id, type)));
            // The lengths must be exactly equal. A clip that is missing counts as null, so a group
            // in which only some are missing fails too.
            Assert.All(groups, roles => Assert.Single(roles.Select(role => Length(master.GetAnimationPath(id, role))).Distinct()));
        }

        double? Length(string path) => phone.Await(phone.Assets.Animation.LoadAsync(path, "")).Single()?.Length;
    }

    [Fact]
    public void What_was_once_downloaded_can_be_read_without_a_server()
    {
        // Only the shirt's bundle is fetched; the chair's stays away to show the other case below.
        phone.Await(phone.Assets.LoadAssetBundlesAsync(["fashion/items/1001-1"]));
        StopServer();
        // Starts the phone anew at an address where nobody answers, so what loads now can only
        // come from what it has kept.
        phone.Start(server.WebAddress + "/assets");

        Assert.Equal(Shirt, phone.Await(phone.Assets.LoadCacheAssetAsync<Node>("fashion/items/1001-1", Shirt))!.Name);
        // A bundle that was never fetched gives null and does not throw.
        Assert.Null(phone.Await(phone.Assets.LoadCacheAssetAsync<Node>("pot/items/1043-1", Chair)));
    }

    [Fact]
    public void Every_sound_that_the_program_names_can_be_played()
    {
        var known = phone.Assets.GetAssetBundleNames("sound/").ToHashSet();
        string[] wanted =
        [
            .. Keys<BgmType>("bgm"), .. Keys<EventBgmType>("bgm"), .. Keys<UISeType>("se"), .. Keys<SeType>("se"),
            .. Keys<VoiceType>("voice"), .. Keys<JingleType>("jingle"),
        ];
        // An empty set is a subset of anything, so without this line the next one could pass with
        // nothing checked.
        Assert.NotEmpty(wanted);
        Assert.Subset(known, wanted.ToHashSet());

        var sounds = new SoundHandler(new Node("sounds"), phone.Assets.Sound, phone.Assets.PotItem, 1, 1, 1, 1);
        // The music has to stay last: the others get time to die away before the next silence
        // check, and the name of the current music is asserted after the loop.
        Action[] plays =
        [
            () => sounds.PlaySystemSe(SeType.Tap.ToName()), () => sounds.PlayCharacterSe(SeType.Watering.ToName()),
            () => sounds.PlayVoice(VoiceType.Sleep.ToName()), () => sounds.PlayJingle(JingleType.ShopThank.ToName()),
            () => sounds.PlayBgm(BgmType.MyPot.ToName()),
        ];
        foreach (var play in plays)
        {
            Assert.Equal(0, Ear.Loudness(0.05));
            play();
            // It loads first, and the shortest is over after a tenth of a second.
            var loudest = 0.0;
            // Takes the loudest of sixty frames, as a single measurement could fall before the
            // sound has loaded or after it has ended.
            for (var i = 0; i < 60; i++)
            {
                phone.Run(Headless.Frame);
                loudest = Math.Max(loudest, Ear.Loudness(Headless.Frame));
            }
            Assert.InRange(loudest, 0.01, 1);
            // Eight seconds let the sound end, since the next round begins by asserting silence.
            // After the last one no such check follows.
            phone.Run(play == plays[^1] ? 0 : 8);
        }
        Assert.Equal("bgm_nestaval", sounds.CurrentBgmClipName);

        static IEnumerable<string> Keys<T>(string folder) where T : struct, Enum
        {
            var keys = new AttributeCache<T, string>();
            return Enum.GetValues<T>().Where(type => type.ToString() != "None").Select(type => $"sound/{folder}/{keys[type]}");
        }
    }

    [Fact]
    public void Every_template_of_every_bundle_loads_and_can_be_shown()
    {
        var faults = new List<string>();
        // Log.Written is static and outlives the test, so the handler is taken off again below.
        // Whatever is logged in between counts as a fault.
        Log.Written += faults.Add;
        // Sounds and thumbnails are left out.
        var names = phone.Assets.GetAssetBundleNames("").Where(name => !name.StartsWith("sound/") && !name.Contains("/thumbs_"));
        foreach (var name in names.ToList())
        {
            // Reads the bundles straight from the server's content folder, not through a download.
            using var file = File.OpenRead(Path.Combine(new ServerOptions { Data = data }.Content, "bundles", name));
            var bundle = phone.Await(Bundle.LoadAsync(file))!;
            foreach (var asset in bundle.Names) phone.Await(bundle.LoadAsync<Node>(asset))?.Clone().Destroy();
            bundle.Unload(true);
        }
        Log.Written -= faults.Add;

        Assert.Empty(faults);
    }

    [Fact]
    public void A_record_brings_its_music_under_the_key_that_plays_it()
    {
        var record = phone.Await(phone.Assets.PotItem.LoadAsync("1043-1-016-P", "")).Single()!;

        var music = record.Get<ISoundItem>()!.SoundAsset!;
        // Wide bounds that only tell a piece of music from an empty or endless one.
        Assert.InRange(music.Length, 10, 300);
        Assert.Equal("1043-1-016-P", music.Name);
    }
}
