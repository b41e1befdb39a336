/*
 * Runs the downloads of LocalAssetService with real screens and a BundleHost, and checks which
 * layers are open before, during and after. The constructor offers four bundles and loads the
 * manifest first, since what is missing is worked out from it. Most tests start a download, wait
 * for a sign that it runs, interfere and then look at the layers and the cache. A further second
 * of frames is often run so that screens can finish opening or closing.
 */
namespace Client.Tests.Assets;

using Engine;
using Varnel.Ostrel;

public sealed class LocalAssetServiceTests : IDisposable
{
    readonly BundleHost host = new();
    readonly AssetPhone phone;
    readonly LayerHandler layers;
    readonly LocalAssetService service;
    readonly List<string> jumps = [];

    public LocalAssetServiceTests()
    {
        // The first three belong to items whose id begins with 1-2; the sound belongs to none, so
        // an item download leaves 3 files and a full one 4.
        host.Offer("v1", "pot/items/1-2", "pot/thumbs_s/1-2", "pot/thumbs_l/1-2", "sound/se/tap");
        phone = new(host.Address);
        phone.Await(phone.Assets.LoadManifestAsync());
        layers = new(new() { Parent = new Node("screens"), DefaultResolution = new(Screen.Width, Screen.Height) });
        service = new(layers, phone.Assets, jumps.Add);
    }

    public void Dispose()
    {
        phone.Dispose();
        host.Dispose();
    }

    bool IsOpen(SubLayerType screen) => layers.Exists(LayerType.Curtain, screen);

    [Fact]
    public void Items_are_downloaded_behind_a_progress_screen_which_gives_way_to_what_was_there()
    {
        phone.Await(layers.OpenLoadingAsync());
        // Both ids lead to the same three bundles, as the last number plays no part in the names.
        var load = service.DownloadItemAssetAsync(["1-2-3-P", "1-2-4-P"]);
        // The screen is kept awake only during a download, so this is the sign that it has begun.
        phone.Until(() => Device.KeepAwake);
        Assert.True(IsOpen(SubLayerType.Progress));
        // The loading indicator is still open but invisible; its alpha returns to 1 when the
        // progress screen goes.
        Assert.Equal(0, layers.Find<ConnectingLayer>()!.Alpha);

        // False means that nothing failed, as the login test below shows by getting true for a
        // refused bundle.
        Assert.False(phone.Await(load));
        phone.Run(1);
        Assert.Equal(1, layers.Find<ConnectingLayer>()!.Alpha);
        Assert.Equal(
            (true, false, false, 3), (layers.AlreadyLoading(), IsOpen(SubLayerType.Progress), Device.KeepAwake, phone.Cached.Length));

        // With all its bundles cached, the call is complete at once, without a frame.
        Assert.True(service.DownloadItemAssetAsync(["1-2-3-P"]).IsCompleted);
    }

    [Fact]
    public void A_call_that_ends_during_a_download_leaves_no_indicator_behind()
    {
        phone.Await(layers.OpenLoadingAsync());
        var load = service.DownloadItemAssetAsync(["1-2-3-P"]);
        phone.Until(() => Device.KeepAwake);

        // The indicator was hidden by the download when its call ended, so the download must not
        // bring it back.
        layers.CloseLoading();
        phone.Await(load);
        phone.Run(1);

        Assert.False(IsOpen(SubLayerType.Connecting));
    }

    [Fact]
    public void A_download_that_is_given_up_leaves_no_screen_behind()
    {
        phone.Await(layers.OpenLoadingAsync());
        var load = service.DownloadItemAssetAsync(["1-2-3-P"]);
        phone.Until(() => Device.KeepAwake);

        layers.ClearLoading();
        phone.Assets.Clear(force: true);
        // Waits for the end only, because Await would throw the cancellation.
        phone.Until(() => load.IsCompleted);
        phone.Run(1);

        Assert.True(load.IsCanceled);
        Assert.Equal((false, false), (layers.AlreadyLoading(), IsOpen(SubLayerType.Progress)));
    }

    [Fact]
    public void After_the_login_download_the_screen_stays_covered_and_a_failure_is_told()
    {
        host.Faults["sound/se/tap"] = Fault.Refused;

        Assert.True(phone.Await(service.DownloadLoginAssetAsync([.. phone.Assets.GetNotCachedAllAssetBundles()], displaySize: true)));

        phone.Run(1);
        // The blackout stays for whatever comes after the login, although one of the four bundles
        // is missing.
        Assert.Equal((true, false, 3), (IsOpen(SubLayerType.Blackout), IsOpen(SubLayerType.Progress), phone.Cached.Length));
    }

    [Fact]
    public void Everything_missing_is_offered_once()
    {
        service.DownloadNonCacheAssetRequest();
        // The request returns no task, so the screen itself has to be waited for.
        phone.Until(() => layers.Exists(LayerType.Front, SubLayerType.AssetDownload));
        phone.Run(1);
        var screen = layers.GetFirst<AssetDownloadConfirmLayer>(LayerType.Front, SubLayerType.AssetDownload)!;
        var ok = screen.Node.Search("okButton")!.Get<Q7Button>()!;
        var text = screen.Node.Search("sizeText")!.Get<Label>()!;
        // The size follows from the four bundles with their 30,000 bytes of noise each; another
        // amount in BundleHost may change this text.
        Assert.Equal("ダウンロードサイズ　約0.2MB", text.Text);

        ok.Click();
        phone.Until(() => layers.Exists(LayerType.Front, SubLayerType.Popup));

        // The button goes dead once everything is there, so the same download can't be started
        // twice.
        Assert.Equal(("ダウンロード済みです", false, 4), (text.Text, ok.Interactable, phone.Cached.Length));
        Assert.False(IsOpen(SubLayerType.Blackout));
    }

    [Fact]
    public void Missing_thumbnails_are_told_and_can_be_downloaded_again()
    {
        host.Faults["pot/thumbs_s/1-2"] = Fault.Refused;
        service.DownloadNonCacheAssetRequest();
        phone.Until(() => layers.Exists(LayerType.Front, SubLayerType.AssetDownload));
        phone.Run(1);
        var ok = layers.GetFirst<AssetDownloadConfirmLayer>(LayerType.Front, SubLayerType.AssetDownload)!.Node.Search("okButton")!
            .Get<Q7Button>()!;

        ok.Click();
        phone.Until(() => layers.Exists(LayerType.Front, SubLayerType.Popup));
        var told = layers.GetFirst<PopupLayer>(LayerType.Front, SubLayerType.Popup)!;
        Assert.StartsWith("一部の画像", told.Node.Search("body")!.Get<Label>()!.Text);
        // After a failure the button stays alive, which is what makes the second try below
        // possible.
        Assert.True(ok.Interactable);

        // The popup is closed first, and the fault removed, before the same button is used again.
        told.Close();
        phone.Run(1);
        host.Faults.Clear();
        ok.Click();
        // The button is the sign of success here; it was still usable after the failed try.
        phone.Until(() => !ok.Interactable);
        Assert.Equal(4, phone.Cached.Length);
    }

    [Fact]
    public void Without_the_servers_lists_nothing_is_called_downloaded()
    {
        // The constructor has already loaded the manifest; without this the lists would be known
        // and the fault never met.
        phone.Assets.Clear(force: true);
        host.Faults["manifest_routes"] = Fault.Busy;

        service.DownloadNonCacheAssetRequest();
        phone.Until(() => phone.Errors.Count > 0);
        phone.Run(1);

        // Neither the offer nor the loading indicator may be left when the lists can't be had.
        Assert.Equal((false, false), (layers.Exists(LayerType.Front, SubLayerType.AssetDownload), layers.AlreadyLoading()));
    }

    [Fact]
    public void The_cleared_cache_is_empty()
    {
        phone.Await(phone.Assets.LoadAssetBundlesAsync(["sound/se/tap"]));

        service.CacheClear();
        // The popup tells that the clearing has ended, as CacheClear gives no task to wait for.
        phone.Until(() => layers.Exists(LayerType.Front, SubLayerType.Popup));

        Assert.Empty(phone.Cached);
        // The manifest outlives the clearing, so all four bundles count as missing again.
        Assert.Equal(4, phone.Assets.GetNotCachedAllAssetBundles().Count());
    }
}
