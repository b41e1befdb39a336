/*
 * Checks what the engine hands to the world beyond it: web addresses, saved pictures, the
 * installation's id and shared content. The constructor points Files at a temporary folder of the
 * test's own, where pictures and the id are kept, and Dispose deletes it.
 */
namespace Engine.Tests.Device;

public sealed class OutsideTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("device-").FullName;

    public OutsideTests() => Files.Use(folder);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("http://127.0.0.1:8080/", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("--help", false)]
    [InlineData("", false)]
    public void Only_web_pages_reach_the_browser(string url, bool opens)
    {
        Assert.Equal(opens, Engine.Device.OpenUrl(url));
        // Asked just for accepted addresses; they must be passed on unchanged.
        if (opens) Assert.Equal(url, Engine.Device.OpenedUrl);
    }

    [Theory]
    [InlineData("ねこの写真", "ねこの写真.png")]
    [InlineData("../../../etc/x", "_.._.._etc_x.png")]
    [InlineData("a:b\n", "a_b_.png")]
    [InlineData("..", "picture.png")]
    public void Saved_pictures_stay_in_their_album(string name, string file)
    {
        // Saved twice under one name: the second picture must get another file name, and the first
        // keep its byte 1.
        Assert.Equal(Gallery.Result.Saved, Gallery.Save("Album", name, [1]));
        Assert.Equal(Gallery.Result.Saved, Gallery.Save("Album", name, [2]));

        // Separators and control characters become underscores and leading dots go, so
        // "../../../etc/x" ends as "_.._.._etc_x". From ".." nothing is left, and "picture" takes
        // its place.
        var album = Path.Combine(Files.Pictures, "Album");
        Assert.Equal([1], File.ReadAllBytes(Path.Combine(album, file)));
        // Counted over the whole folder and then in the album: equal numbers show that neither
        // picture landed beside it.
        Assert.Equal(2, Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Length);
        Assert.Equal(2, Directory.GetFiles(album).Length);
    }

    [Fact]
    public void The_installation_keeps_its_id()
    {
        var id = Engine.Device.Id;
        // Pointing Files at the folder again imitates a new start, so the id must come from what
        // was stored.
        Files.Use(folder);
        Assert.Equal(id, Engine.Device.Id);
        Assert.Matches("^[0-9a-f]{32}$", id);
    }

    [Fact]
    public void Sharing_keeps_the_picture_and_copies_text_and_link()
    {
        using var phone = Headless.Start();
        Files.Use(folder);

        Assert.Equal(ShareResult.Shared, Engine.Device.Share("みてね", "https://example.org/", new Texture(2, 2)));
        // Text and link are joined by a line break, as the clipboard holds a single text.
        Assert.Equal("みてね\nhttps://example.org/", Clipboard.Text);
        Assert.True(File.Exists(Path.Combine(Files.Pictures, "Shared", "Image.png")));
    }
}
