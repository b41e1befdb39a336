/*
 * Loads pictures from a real local server through RawImageLoader and shows them in widgets. A
 * picture's width tells which version came: 3 is the first sky.png and 5 the changed one. Restart
 * puts a new loader over the same folder, so that a picture can come only from the disk or the
 * server. A copy on the disk is given at once and checked with the server afterwards, so one call
 * can bring two pictures. Files.Use must come before the loader is made, because that takes its
 * folder from Files.Cache.
 */
namespace Client.Tests.Assets;

using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server;

public sealed class PictureTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pictures-").FullName;
    // Started by the test itself, whose context it must replace.
    Headless phone => field ??= Headless.Start();
    LocalServer server;
    RawImageLoader loader;

    public PictureTests()
    {
        Files.Use(Path.Combine(folder, "phone"));
        Directory.CreateDirectory(Path.Combine(folder, "content", "art"));
        Write("sky.png", 3);
        server = Start();
        loader = new(Files.Cache, 2, [server.WebAddress]);
    }

    public void Dispose()
    {
        loader.Dispose();
        Stop();
        phone.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Started on the thread pool, because blocking on Result under a context that needs this
    /// thread to go on would never end.
    /// </summary>
    LocalServer Start() => Task.Run(() => LocalServer.StartAsync(
        new ServerOptions { Data = Path.Combine(folder, "data"), Content = Path.Combine(folder, "content") })).Result;

    void Stop() => Task.Run(async () => await server.DisposeAsync()).Wait();

    string Url(string name) => $"{server.WebAddress}/art/{name}";

    void Write(string name, int width) => File.WriteAllBytes(Path.Combine(folder, "content", "art", name), new Texture(width, 2).ToPng());

    /// <summary>The widths of all pictures that come, 0 for none.</summary>
    List<int> Load(string url)
    {
        // Starts the phone at the latest here, before anything is subscribed.
        _ = phone;
        List<int> widths = [];
        var ended = false;
        loader.LoadAsync(url).Subscribe(picture => widths.Add(picture?.Width ?? 0), _ => ended = true);
        Assert.True(phone.Until(() => ended));
        // Tests look at the files next, so work that goes on after the last picture gets a little
        // time.
        phone.Run(0.1);
        return widths;
    }

    /// <summary>
    /// The former loader isn't disposed here; the new one has nothing in memory but finds the files
    /// of the old one.
    /// </summary>
    void Restart() => loader = new(Files.Cache, 2, [server.WebAddress]);

    [Fact]
    public void A_picture_that_leaves_the_memory_while_its_file_is_revalidated_still_reaches_the_next_caller()
    {
        Load(Url("sky.png"));
        // Waits for one finished file; a name with ".new" is one still being written.
        Assert.True(phone.Until(() => Directory.GetFiles(Path.Combine(Files.Cache, "raw")) is [var file] && !file.EndsWith(".new")));
        Restart();

        var ended = false;
        List<int> widths = [];
        // The first picture comes from the disk, so its callback runs while the server is still
        // being asked. There the picture is dropped from memory and asked for again, and the
        // second caller must get it once.
        loader.LoadAsync(Url("sky.png")).Take(1).Subscribe(_ =>
        {
            loader.RemoveCache("sky");
            loader.LoadAsync(Url("sky.png")).Subscribe(picture => widths.Add(picture?.Width ?? 0), _ => ended = true);
        });
        Assert.True(phone.Until(() => ended));
        Assert.Equal([3], widths);
    }

    [Fact]
    public void A_picture_that_another_has_put_on_the_disk_counts_after_a_reload()
    {
        // This loader was made while the folder was empty, so it can't know of the file that the
        // second one writes.
        using var first = loader;
        Restart();
        Load(Url("sky.png"));
        loader.Dispose();
        Write("sky.png", 5);

        // Makes the loader look at the disk again; it then shows the old 3 from there before the
        // server's 5.
        first.ReloadCache();
        loader = first;
        Assert.Equal([3, 5], Load(Url("sky.png")));
        // The first loader is disposed when this method ends, so Dispose of the class gets a fresh
        // one.
        Restart();
    }

    [Fact]
    public void A_picture_on_the_disk_shows_at_once_and_again_when_it_has_changed()
    {
        Assert.Equal([3], Load(Url("sky.png")));
        Restart();
        // The server was asked again, but an unchanged picture isn't given a second time.
        Assert.Equal([3], Load(Url("sky.png")));

        Write("sky.png", 5);
        Restart();
        Assert.Equal([3, 5], Load(Url("sky.png")));
        // The new version has replaced the file of the old one rather than joined it.
        Assert.Single(Directory.GetFiles(Path.Combine(Files.Cache, "raw")));

        Restart();
        File.WriteAllText(Directory.GetFiles(Path.Combine(Files.Cache, "raw")).Single(), "broken");
        // The unreadable copy is passed over without an empty answer, and only the server's
        // picture comes.
        Assert.Equal([5], Load(Url("sky.png")));

        Restart();
        Stop();
        // Without a server the copy on the disk is enough; a picture that was never kept ends as
        // none.
        Assert.Equal([5], Load(Url("sky.png")));
        Assert.Equal([0], Load(Url("sea.png")));
        // Dispose stops a server too, so there has to be a running one.
        server = Start();
    }

    [Fact]
    public void A_picture_on_the_disk_waits_for_no_slow_line()
    {
        Load(Url("sky.png"));
        Restart();
        // Web addresses take 60 seconds, far more than the test runs, so the picture can come only
        // from the disk. Nine slow loads are already waiting and must not hold it up.
        phone.Delay = address => address.StartsWith("http") ? 60 : 0;
        for (var i = 0; i < 9; i++) loader.LoadAsync(Url($"{i}.png")).Subscribe(_ => { });
        phone.Run(0.1);

        var came = false;
        loader.LoadAsync(Url("sky.png")).Subscribe(_ => came = true);
        phone.Run(1);

        Assert.True(came);
    }

    [Fact]
    public void A_picture_that_cannot_be_kept_is_shown_all_the_same()
    {
        List<Exception> failures = [];
        // The event is static and outlives the test, so the handler is taken off again below.
        Loop.Failed += failures.Add;
        // Without its folder the file can't be written, but the picture must come and no exception
        // reach the loop.
        Directory.Delete(Path.Combine(Files.Cache, "raw"), recursive: true);

        Assert.Equal([3], Load(Url("sky.png")));

        Loop.Failed -= failures.Add;
        Assert.Empty(failures);
        // After clearing, files can be kept again, as the single one below shows.
        loader.ClearCache(false);
        Load(Url("sky.png"));
        Assert.Single(Directory.GetFiles(Path.Combine(Files.Cache, "raw")));
    }

    [Fact]
    public void A_picture_whose_file_can_neither_be_read_nor_deleted_is_fetched_again()
    {
        Load(Url("sky.png"));
        Restart();
        var file = Directory.GetFiles(Path.Combine(Files.Cache, "raw")).Single();
        File.Delete(file);
        // A folder in the file's place can be neither read nor deleted as a file.
        Directory.CreateDirectory(file);

        Assert.Equal([3], Load(Url("sky.png")));
    }

    [Fact]
    public void A_widget_that_goes_before_its_picture_has_come_shows_it_no_more()
    {
        _ = phone;
        Q7RawImage.SetLoadTextureMethod(loader.LoadAsync);
        Write("sky.png", 3);
        var screen = new Box("screen");
        var image = new Box("photo", screen) { Active = false }.Add<Q7RawImage>();
        var shown = 0;

        image.SetTextureAsync(Url("sky.png"), setNativeSize: false, () => shown++);
        // No frame has run since the request, so the widget is gone before its picture can have
        // come.
        screen.Destroy();
        // Loading the same picture to its end shows that there was time enough for the callback to
        // be called.
        Assert.Equal([3], Load(Url("sky.png")));

        Assert.Equal(0, shown);
    }

    [Fact]
    public void A_widget_tries_again_and_sleeps_until_it_has_a_picture()
    {
        // The clock is static: it is set here, moved on by Tick and reset at the end for the tests
        // that follow.
        TimeUtility.UpdateServerTime(0);
        _ = phone;
        Q7RawImage.SetLoadTextureMethod(loader.LoadAsync);
        var box = new Box("photo");
        var image = box.Add<Q7RawImage>();
        var shown = 0;

        image.SetTextureAsync(Url("late.png"), 2, setNativeSize: true, () => shown++);
        // The file doesn't exist yet, so the first tries fail and the box stays inactive; once it
        // is written, a later try finds it.
        Tick(1.5);
        Write("late.png", 7);
        Assert.False(box.Active);
        Tick(3);

        // The callback came once in spite of several tries, and the box took the picture's own
        // width of 7.
        Assert.Equal((true, 1, 7f), (box.Active, shown, box.Rect.Width));
        image.SetTextureAsync("", setNativeSize: false);
        Assert.Null(image.Source);
        image.SetTextureAsync(Url("none.png"), setNativeSize: false);
        Tick(1);
        Assert.False(box.Active);
        TimeUtility.Reset();

        // Moves the loop and the clock on together, frame by frame, as the next try depends on
        // time passing.
        void Tick(double seconds)
        {
            for (var left = seconds; left > 0; left -= Headless.Frame)
            {
                phone.Step();
                TimeUtility.Update();
            }
        }
    }

    [Fact]
    public void An_item_image_shows_what_was_asked_last()
    {
        Sprite loading = Named("loading"), hat = Named("1-1-2-fn_s");
        Subject<Sprite?> first = new(), second = new();
        Q7Image.SetLoadIcon(loading);
        // The category function below decides the type asked for: an id ending in F is Fashion,
        // while "1-1-2-FN" ends in N, counts as Function and is asked for as System.
        Q7Image.SetLoadIconMethod((type, size, id, variant) => (type, id) switch
        {
            (IconType.Fashion, "1-1-1-F") => first,
            (IconType.System, "1-1-2-FN") => second,
            _ => Observable.Empty<Sprite?>(),
        },
            id => id.EndsWith('F') ? ItemCategory.Fashion : ItemCategory.Function);
        var image = new Box("icon").Add<Q7Image>();

        image.SetItemThumbnailAsync(IconSize.S, "1-1-1-F", false, "");
        image.SetItemThumbnailAsync(IconSize.S, "1-1-2-FN", true, "");
        // The first request is answered after the second was made, so its sprite must not show.
        first.OnNext(Named("late"));
        Assert.Same(loading, image.Sprite);
        second.OnNext(hat);
        Assert.Same(hat, image.Sprite);
        Assert.Equal(4, image.Box.Rect.Width);

        // The subject sends nothing more, so the hat seen here is the one already shown: the same
        // id and size don't go back to the loading sprite, another size does.
        image.SetItemThumbnailAsync(IconSize.S, "1-1-2-FN", true, "");
        Assert.Same(hat, image.Sprite);
        image.SetItemThumbnailAsync(IconSize.L, "1-1-2-FN", true, "");
        Assert.Same(loading, image.Sprite);

        static Sprite Named(string name) => new(new Texture(4, 4), new(0, 0, 4, 4), new(0.5f)) { Name = name };
    }
}
