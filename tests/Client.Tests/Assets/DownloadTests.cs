/*
 * Loads bundles from a BundleHost into the cache of an AssetPhone and checks what is kept on the
 * disk, reported as an error and left open in memory. The usual path is to offer a version, load
 * the manifest, then load bundles or templates, with faults set on the host in between. Each test
 * gets a host and a phone of its own. Work goes on only while the phone runs its frames, which its
 * Await, Until and Run methods do.
 */
namespace Client.Tests.Assets;

using Corvel.Asset;
using Corvel.Net;
using Engine;
using R3;

public sealed class DownloadTests : IDisposable
{
    readonly BundleHost host = new();
    readonly AssetPhone phone;

    /// <summary>
    /// Created here and not at the field, because a field initializer can't use the host's address.
    /// </summary>
    public DownloadTests() => phone = new(host.Address);

    public void Dispose()
    {
        phone.Dispose();
        host.Dispose();
    }

    [Fact]
    public void A_cached_copys_hash_counts_only_until_the_manifest_is_there()
    {
        const string Name = "pot/items/1";
        host.Offer("v1", Name);
        phone.Await(phone.Assets.LoadManifestAsync());
        phone.Await(phone.Assets.LoadAssetBundlesAsync([Name]));
        // A second handler over the same cache folder: it knows the bundle only from the disk, as
        // after a restart.
        using var bundles = new AssetBundleHandler(
            new(host.Address, "Android", 1, 20, [], "manifest_routes", "AssetSize", "AssetCrc", phone.CachePath, password: null),
            new(host.Address, "AssetCrcEnc", phone.Password, "Android"));

        Assert.Equal((host.Bundles[Name], default), (bundles.GetHash(Name), bundles.GetHash("pot/items/2")));
        phone.Await(bundles.LoadManifestHashAsync());
        // The file is still on the disk, but from here on its hash is no longer given as an
        // answer.
        Assert.Equal(default, bundles.GetHash(Name));
    }

    /// <summary>
    /// The program's version is the "1.0" passed below. A route of type 2 counts if it names that
    /// version and has a hash. In the last row b is a target too, but v2 is offered without b, and
    /// b stays with v1.
    /// </summary>
    [Theory]
    [InlineData("""{"type":2,"hash":"v2","version":"1.0"}""", "v2", "v2")]
    [InlineData("""{"type":2,"hash":"v2","version":"0.9"}""", "v1", "v1")]
    [InlineData("""{"type":2,"hash":"","version":"1.0"}""", "v1", "v1")]
    [InlineData("""{"type":1,"hash":"v2","targets":["a","b"]}""", "v2", "v1")]
    public void A_route_for_this_program_or_for_single_bundles_goes_before_the_default(string route, string versionOfA, string versionOfB)
    {
        host.Offer("v1", "a", "b");
        host.Offer("v2", "a");
        // Replaces the route that the second Offer has set, or v2 would be the default.
        host.Route($$"""{"type":0,"hash":"v1"},{{route}}""");
        var manifests = new AssetBundleManifestHandler(
            new(host.Address, "Android", 1, 20, [], "manifest_routes", "AssetSize", "AssetCrc", phone.CachePath, password: null), "1.0");

        phone.Await(manifests.LoadManifestAsync());

        Assert.Equal($"{versionOfA}/Android", manifests.GetAssetBundleFilePath("a"));
        Assert.Equal($"{versionOfB}/Android", manifests.GetAssetBundleFilePath("b"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_finished_job_leaves_its_bundle_open_only_to_who_took_it(bool taken)
    {
        host.Offer("v1", "a");
        var job = new AssetBundleCacheDownloader("v1/Android", "a", new(phone.CachePath), host.Bundles["a"], crc: 0, password: null);
        // Inside a frame, as the queue does it, so that the job goes on in the loop and not through the test runner.
        Observable.EveryUpdate().Take(1).Subscribe(_ => job.Send(host.Address, timeout: 0));
        phone.Until(() => job.IsDone);
        Assert.False(job.IsError);

        // Taking the content hands the bundle over: Dispose then leaves it loaded, while an
        // untaken one is unloaded.
        if (taken) job.GetContent();
        job.Dispose();

        Assert.Equal(taken, Bundle.Loaded.Any(bundle => bundle.Name == "a"));
    }

    [Fact]
    public void Of_200_bundles_exactly_the_good_ones_are_kept_and_each_bad_one_is_told()
    {
        var names = Enumerable.Range(0, 200).Select(i => $"pot/items/{i}").ToArray();
        host.Offer("v1", names);
        Fault[] kinds = [Fault.Refused, Fault.Busy, Fault.Cut, Fault.CutUnnoticed, Fault.Damaged, Fault.HangUp];
        // Spoils numbers 3, 13, 23 and so on up to 193, 20 in all, with the six kinds in turn.
        for (var i = 0; i < 20; i++) host.Faults[names[i * 10 + 3]] = kinds[i % kinds.Length];
        phone.Await(phone.Assets.LoadManifestAsync());

        var missing = phone.Assets.GetNotCachedAllAssetBundles().ToArray();
        var progress = 0f;
        var load = phone.Assets.LoadAssetBundlesAsync(missing);
        phone.Assets.GetProgress().Progress += value => progress = value;
        phone.Await(load);

        Assert.Equal(names, missing);
        // Sorted by ordinal as Cached is, since "pot/items/10" comes before "pot/items/2" there.
        Assert.Equal(names.Where(name => !host.Faults.ContainsKey(name)).Select(name => $"{name}/{host.Bundles[name]}")
            .Order(StringComparer.Ordinal), phone.Cached);
        Assert.Equal(host.Faults.Keys.Order(), phone.Assets.GetNotCachedAllAssetBundles().Order());
        // Only the 403 counts as a client's error; the 503, cut, damaged and missing answers are
        // all download errors.
        Assert.Equal(host.Faults.Select(fault =>
            (fault.Key, fault.Value == Fault.Refused ? ErrorType.ClientError : ErrorType.DownloadError)).Order(),
            phone.Errors.Select(error => (error.AssetBundle, error.Error)).Order());
        // 180 good bundles of 200 make 0.9, so failed ones don't count as progress.
        Assert.Equal(0.9f, progress, 0.001f);

        host.Faults.Clear();
        phone.Errors.Clear();
        // Emptied so that the count below covers the second run alone: 20 requests mean that the
        // 180 good bundles were not fetched again.
        host.Requests.Clear();
        phone.Await(phone.Assets.LoadAssetBundlesAsync(phone.Assets.GetNotCachedAllAssetBundles().ToArray()));
        Assert.Equal((200, 20, 0), (phone.Cached.Length, host.Requests.Count, phone.Errors.Count));
    }

    [Fact]
    public void Whenever_a_run_breaks_off_all_files_that_count_are_whole()
    {
        var names = Enumerable.Range(0, 30).Select(i => $"pot/items/{i}").ToArray();
        host.Offer("v1", names);
        List<string> seen = [], damaged = [];
        // Looks at the cache while other answers are half sent, which is the state that a crash at
        // this moment would leave behind.
        host.Halfway += () =>
        {
            // Several requests can get here at once on the host's threads; the lock guards both
            // lists.
            lock (seen)
                foreach (var file in phone.Cached)
                {
                    seen.Add(file);
                    // A cached file is "name/hash", so its directory, such as "pot/items/1", is
                    // the bundle's name.
                    if (!File.ReadAllBytes(Path.Combine(phone.CachePath, file)).SequenceEqual(host.BytesOf(Path.GetDirectoryName(file)!)))
                        damaged.Add(file);
                }
        };
        phone.Await(phone.Assets.LoadManifestAsync());
        phone.Await(phone.Assets.LoadAssetBundlesAsync(names));
        // Stands for a download that broke off. The new start has to remove it from the folder
        // beside the cache.
        File.WriteAllText(phone.CachePath + ".new/half", "bund");
        phone.Start(host.Address);

        // Without this check the next one would also pass if no file had ever been looked at.
        Assert.NotEmpty(seen);
        Assert.Empty(damaged);
        Assert.False(File.Exists(phone.CachePath + ".new/half"));
    }

    [Fact]
    public void A_cache_that_the_system_has_emptied_fills_again()
    {
        host.Offer("v1", "a");
        phone.Await(phone.Assets.LoadManifestAsync());
        phone.Await(phone.Assets.LoadAssetBundlesAsync(["a"]));
        // Both folders go, the cache and the one for unfinished files, so clearing and loading
        // must each cope with missing folders.
        Directory.Delete(phone.CachePath, recursive: true);
        Directory.Delete(phone.CachePath + ".new", recursive: true);

        Assert.True(phone.Await(phone.Assets.CacheClear()));
        phone.Await(phone.Assets.LoadAssetBundlesAsync(["a"]));

        Assert.Empty(phone.Errors);
        Assert.Single(phone.Cached);
    }

    [Fact]
    public void A_file_damaged_on_the_disk_is_fetched_again()
    {
        host.Offer("v1", "a");
        phone.Await(phone.Assets.LoadManifestAsync());
        phone.Await(phone.Assets.LoadAssetBundlesAsync(["a"]));
        // Name and hash in the path stay right and only the content is wrong, so the damage shows
        // when the bundle is opened.
        File.WriteAllText(Path.Combine(phone.CachePath, phone.Cached.Single()), "bundle 1 a");

        var thing = phone.Await(phone.Assets.NonCacheTemplate.LoadAsync("a", "thing", ""));

        Assert.Equal("a v1", thing.Single()!.Name);
        Assert.Empty(phone.Errors);
    }

    [Fact]
    public void A_new_version_takes_the_place_of_the_old_one()
    {
        host.Offer("v1", "a", "b");
        phone.Await(phone.Assets.LoadManifestAsync());
        phone.Await(phone.Assets.LoadAssetBundlesAsync(["a", "b"]));

        // While the manifest of v1 is loaded, loading again doesn't bring v2, so nothing counts as
        // missing. Only the forced Clear below makes the client ask anew.
        host.Offer("v2", "a", "b");
        phone.Await(phone.Assets.LoadManifestAsync());
        Assert.Empty(phone.Assets.GetNotCachedAllAssetBundles());

        phone.Assets.Clear(force: true);
        phone.Await(phone.Assets.LoadManifestAsync());
        host.Faults["b"] = Fault.Refused;
        // The query is lazy: the bundles are loaded when the first assertion goes through it, so
        // the checks of the cache must come after that one.
        var things = new[] { "a", "b" }.SelectMany(name => phone.Await(phone.Assets.NonCacheTemplate.LoadAsync(name, "thing", "")))
            .Select(thing => thing?.Name);

        Assert.Equal(["a v2", null], things);
        Assert.Contains($"a/{host.Bundles["a"]}", phone.Cached);
        // The new a has replaced the old one, and the old b is still there because its successor
        // was refused.
        Assert.Equal(2, phone.Cached.Length);
    }

    [Fact]
    public void Names_that_lead_out_of_the_cache_are_refused()
    {
        // The manifest itself names the path that leads out, so the client meets it as an ordinary
        // bundle of the list.
        host.Offer("v1", "../../stolen", "a");
        phone.Await(phone.Assets.LoadManifestAsync());

        phone.Await(phone.Assets.LoadAssetBundlesAsync(["../../stolen", "a"]));

        // Single also shows that the good bundle of the same run brought no error.
        Assert.Equal(("../../stolen", 404), phone.Errors.Select(error => (error.AssetBundle, error.HttpStatusCode)).Single());
        Assert.Single(phone.Cached);
        Assert.False(Directory.Exists(Path.Combine(phone.CachePath, "../../stolen")));
    }

    [Fact]
    public void Without_lists_nothing_is_missing_and_one_error_tells_why()
    {
        // Nothing has been offered, so the host answers each request with 404.
        phone.Await(phone.Assets.LoadManifestAsync());

        var error = phone.Errors.Single();
        Assert.Equal((ErrorType.MissingManifest, "AssetBundleManifest"), (error.Error, error.AssetBundle));
        Assert.Contains("download manifest hash in Error. => 404", error.Message);
        Assert.False(phone.Assets.IsValid);
        // An empty list also comes when everything is cached; IsValid is what tells the two apart.
        Assert.Empty(phone.Assets.GetNotCachedAllAssetBundles());
    }

    [Fact]
    public void Equal_requests_share_a_download_and_an_asset_that_is_not_there_is_answered_with_none()
    {
        host.Offer("v1", "a");
        phone.Await(phone.Assets.LoadManifestAsync());
        host.Requests.Clear();

        List<string?> answers = [];
        var ended = 0;
        // Two spellings of one asset, one that doesn't exist and an empty name, all with the
        // bundle's name in the wrong case.
        foreach (var asset in new[] { "thing", "Thing", "nothing", "" })
            phone.Assets.Template.LoadAsync("A", asset, "").Subscribe(thing => answers.Add(thing?.Name), _ => ended++);
        // No answer comes within the call itself, not even for the empty name.
        Assert.Empty(answers);
        phone.Until(() => ended == 4);

        Assert.Equal([null, "a v1", "a v1", null], answers);
        // Four calls made one request, and of the two without a result only "nothing" is reported
        // as an error.
        Assert.Equal(["a"], host.Requests);
        Assert.Equal((ErrorType.NotFoundAsset, "nothing"), phone.Errors.Select(error => (error.Error, error.Asset)).Single());
        Assert.Empty(Bundle.Loaded);
    }

    [Theory]
    [InlineData(Fault.None, "b v1", null)]
    [InlineData(Fault.Refused, null, ErrorType.ClientError)]
    [InlineData(Fault.Damaged, null, ErrorType.DownloadError)]
    public void A_template_comes_with_what_it_uses_or_not_at_all(Fault fault, string? inner, ErrorType? error)
    {
        host.Offer("v1", "a>b", "b");
        host.Faults["b"] = fault;
        phone.Await(phone.Assets.LoadManifestAsync());

        var thing = phone.Await(phone.Assets.Template.LoadAsync("a", "thing", "")).Single();
        // The other bundle may still be on its way.
        phone.Run(0.2);

        // Single would throw for a thing without its child, so null means that no thing came at
        // all, not half a one.
        Assert.Equal(inner, thing?.Children.Single().Name);
        Assert.Equal(error, phone.Errors.SingleOrDefault()?.Error);
    }

    [Fact]
    public void Clearing_cancels_a_bulk_download()
    {
        host.Offer("v1", "a", "b");
        phone.Await(phone.Assets.LoadManifestAsync());
        var load = phone.Assets.LoadAssetBundlesAsync(["a", "b"]);
        // Long enough for the downloads to be under way, too short to rely on their end.
        phone.Run(0.05);
        phone.Assets.Clear(force: true);

        // The task is cancelled within Clear, without another frame.
        Assert.True(load.IsCanceled);
        // Gives late answers time to arrive, as they must not leave a bundle open either.
        phone.Run(1);
        Assert.Empty(Bundle.Loaded);
    }
}
