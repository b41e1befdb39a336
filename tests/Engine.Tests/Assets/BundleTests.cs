/*
 * Loads pictures, sprites, nodes and a manifest from one bundle built in memory, and checks which
 * object comes back, when null does, and who may destroy it. Build makes the bytes once, and each
 * test opens its own Bundle over them. The tests that go through OpenAsync unload their bundle
 * before they end, because sprites that live on are shared with a bundle opened later.
 * Bundle.Builtin and Bundle.Loaded are static, so what a test leaves there reaches the next one.
 */
using System.Text;

namespace Engine.Tests.Assets;

public class BundleTests
{
    /// <summary>
    /// In this class the name hides System.IO.File. The tests share the array and only read it.
    /// </summary>
    static readonly byte[] File = Build();

    static byte[] Build()
    {
        var picture = new Texture(40, 20);
        picture.Pixels.Fill(new(10, 200, 30));
        // Both sprites lie on the page of 40 by 20. Panel ends at 4 + 10 = 14 and 4 + 12 = 16 and
        // fits; Outside would end at 35 + 10 = 45, past the width of 40, so its load has to fail.
        var sheet = new SpriteSheet([new("pages/0.png", null)],
        [
            new("Kit/Panel", 0, new(4, 4, 10, 12), new(0.5f, 0.5f), new(3), new(1), 2, []),
            new("Kit/Outside", 0, new(35, 4, 10, 12), default, default, default, 1, []),
        ]);
        var writer = new BundleWriter("kit");
        writer.Add("pages/0.png", picture.ToPng());
        writer.Add(SpriteSheet.Path, Encoding.UTF8.GetBytes(sheet.Write()));
        writer.Add("Photo.png", picture.ToPng());
        // Has the ending of a picture but no picture's bytes, so it is listed by name and fails
        // only when it is decoded.
        writer.Add("Broken.png", "no picture"u8.ToArray());
        // Names the sprite in small letters while the sheet has "Kit/Panel", so the link holds
        // only if case is ignored.
        writer.Add("Window.xml", """<Shows name="Window" sprite="kit/panel"/>"""u8.ToArray());
        writer.Add("Manifest.xml", """
            <BundleManifest>
              <bundle name="pot/items/1-2" hash="00000000000000000000000000000abc" needs="kit, sound"/>
              <bundle name="kit"/>
            </BundleManifest>
            """u8.ToArray());
        return writer.ToArray();
    }

    /// <summary>
    /// Passes the right checksum, so null would mean that the bundle itself was refused.
    /// </summary>
    static async Task<Bundle> OpenAsync() => (await Bundle.LoadAsync(new MemoryStream(File), Crc.Of(File)))!;

    [Fact]
    public async Task All_loads_of_one_asset_give_one_object()
    {
        var bundle = await OpenAsync();
        // Neither load is awaited before the other begins, and the window asks for the same sprite
        // too, so a load still under way has to be shared like a finished one.
        var first = bundle.LoadAsync<Sprite>("kit/panel");
        var second = bundle.LoadAsync<Sprite>("Kit/Panel");
        var window = await bundle.LoadAsync<Shows>("window");

        var sprite = await first;
        Assert.Same(sprite, await second);
        Assert.Same(sprite, window!.Sprite);
        Assert.Same(window.Node, await bundle.LoadAsync<Node>("Window"));
        // The sprite's name is only the last part of its path "Kit/Panel"; density 2 and border 3
        // come from the sheet.
        Assert.Equal(("Panel", 2f, new Insets(3)), (sprite!.Name, sprite.Density, sprite.Border));
        Assert.Equal(new(10, 200, 30), sprite.Texture.Pixels[0]);
        // Names are in small letters, without endings and sorted. The sheet's sprites are among
        // them, even the one that can't load, but the sheet and its page are not.
        Assert.Equal(["broken", "kit/outside", "kit/panel", "manifest", "photo", "window"], bundle.Names);
        bundle.Unload(true);
    }

    [Fact]
    public async Task What_one_run_left_half_loaded_loads_in_the_next()
    {
        var bundle = Bundle.Open(File)!;
        var builtin = Bundle.Builtin;
        // A static that outlives the test, so the finally block puts the old value back even when
        // a check fails.
        Bundle.Builtin = bundle;
        try
        {
            using (var first = Headless.Start())
            {
                first.Paints = true;
                // Not awaited: the first run is disposed right after the load begins, so the load
                // may be left with its work half done.
                _ = bundle.LoadAsync<Shows>("window");
            }

            using var phone = Headless.Start();
            var again = bundle.LoadAsync<Shows>("window");
            // Until has to see the load finish within the second run; if it gives up, the test
            // fails here instead of hanging in the await below.
            Assert.True(phone.Until(() => again.IsCompleted));
            Assert.False((await again)!.Sprite!.Missing);
        }
        finally
        {
            Bundle.Builtin = builtin;
        }
    }

    [Fact]
    public async Task What_is_missing_damaged_or_of_another_type_gives_null()
    {
        var bundle = await OpenAsync();

        // Each null has its own cause: no such name, bytes that are no picture, an area beyond its
        // page, XML asked for as a picture, and a node without the component that was asked for.
        Assert.Null(await bundle.LoadAsync<Node>("nothing"));
        Assert.Null(await bundle.LoadAsync<Texture>("broken"));
        Assert.Null(await bundle.LoadAsync<Sprite>("kit/outside"));
        Assert.Null(await bundle.LoadAsync<Texture>("window"));
        Assert.Null(await bundle.LoadAsync<Caption>("window"));
        Assert.Null(await Bundle.LoadAsync(new MemoryStream(File), Crc.Of(File) + 1));
        // No checksum is given here, so the missing last byte has to be noticed from the bundle's
        // own index.
        Assert.Null(await Bundle.LoadAsync(new MemoryStream(File, 0, File.Length - 1)));
        bundle.Unload(true);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Unloading_destroys_the_assets_or_leaves_them_to_their_users(bool destroy)
    {
        var bundle = await OpenAsync();
        var photo = await bundle.LoadAsync<Texture>("photo");
        bundle.Unload(destroy);

        // Live gives null for a destroyed thing, so the photo must be gone exactly when destroy is
        // true. The bundle gives nothing more in either case.
        Assert.Equal(destroy, photo.Live() is null);
        Assert.Null(await bundle.LoadAsync<Texture>("photo"));
        Assert.DoesNotContain(bundle, Bundle.Loaded);
    }

    [Fact]
    public async Task A_bundle_that_is_opened_again_shares_the_sprites_that_live_on_but_never_destroys_them()
    {
        var first = await OpenAsync();
        var sprite = await first.LoadAsync<Sprite>("kit/panel");
        // Leaves the sprite alive with no bundle to own it. The second bundle hands out the same
        // object but didn't make it, so its own Unload(true) must spare it.
        first.Unload(destroyAssets: false);

        var second = await OpenAsync();
        Assert.Same(sprite, await second.LoadAsync<Sprite>("kit/panel"));
        second.Unload(destroyAssets: true);
        Assert.NotNull(sprite!.Texture.Live());

        // Destroyed by hand, since no bundle will do it. The third bundle then can't share the
        // dead sprite and has to load a new one.
        sprite.Texture.Destroy();
        var third = await OpenAsync();
        Assert.NotNull((await third.LoadAsync<Sprite>("kit/panel"))!.Texture.Live());
        third.Unload(destroyAssets: true);
    }

    [Fact]
    public async Task Freeing_keeps_what_is_still_used()
    {
        var bundle = await OpenAsync();
        var sprite = await bundle.LoadAsync<Sprite>("kit/panel");
        // Only a weak reference comes back, so nothing in this method keeps the photo alive. The
        // sprite is used again after the freeing and so stays reachable.
        var photo = await ForgottenAsync(bundle);
        // A worker's stack may still hold what it decoded last.
        for (var i = 0; i < 20 && photo.TryGetTarget(out _); i++) await Bundle.FreeUnusedAsync();

        Assert.Same(sprite, await bundle.LoadAsync<Sprite>("kit/panel"));
        Assert.False(photo.TryGetTarget(out _));
        // Freeing drops the object, not the bundle's bytes, so the photo can be decoded once more.
        Assert.NotNull(await bundle.LoadAsync<Texture>("photo"));
        bundle.Unload(true);
    }

    /// <summary>
    /// A method of its own, so that the strong reference doesn't stay in the state of the calling
    /// test, where it would keep the photo from being collected.
    /// </summary>
    static async Task<WeakReference<Thing>> ForgottenAsync(Bundle bundle) => new((await bundle.LoadAsync<Texture>("photo"))!);

    [Fact]
    public async Task A_manifest_tells_hashes_and_dependencies()
    {
        var bundle = await OpenAsync();
        var manifest = (await bundle.LoadAsync<BundleManifest>("Manifest"))!;

        // The order is that of the manifest, not sorted. Below, "kit, sound" is split at the comma
        // and trimmed, and "sound" is given although the manifest has no entry for it.
        Assert.Equal(["pot/items/1-2", "kit"], manifest.Bundles);
        Assert.Equal("00000000000000000000000000000abc", manifest.Hash("pot/items/1-2").ToString());
        Assert.Equal(["kit", "sound"], manifest.Dependencies("pot/items/1-2"));
        Assert.Equal(default, manifest.Hash("unknown"));
        bundle.Unload(true);
    }
}
