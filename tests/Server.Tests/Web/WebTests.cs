/*
 * Checks the server's plain HTTP side: uploading pictures, serving them, the text pages, and the
 * refusal of other paths. An upload needs a key from Pictures.Expect, goes out as a PUT with that
 * key, and is then claimed with Pictures.Take, which answers the name to fetch it by. The tests
 * make and claim keys in the server's world and do the rest over HTTP.
 */
namespace Varnel.Ostrel.Server.Tests.Web;

using System.Net;

public sealed class WebTests
{
    /// <summary>
    /// The PNG signature and three bytes more: not a whole picture, but enough for the upload to be
    /// accepted.
    /// </summary>
    static readonly byte[] Png = [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A, 1, 2, 3];

    [Fact]
    public async Task A_picture_is_sent_once_and_served_with_a_tag()
    {
        await using var world = await TestWorld.StartAsync();
        using var http = new HttpClient { BaseAddress = new Uri(world.Server.WebAddress) };
        var key = world.Server.World.Pictures.Expect(player: 7, "a");

        var sent = await http.PutAsync($"/upload/{key}", new ByteArrayContent(Png));
        // The key is used up by the first upload, so the second is forbidden.
        var again = await http.PutAsync($"/upload/{key}", new ByteArrayContent(Png));
        var name = world.Server.World.Pictures.Take(key, player: 7);
        var served = await http.GetAsync($"/pictures/{name}");
        var request = new HttpRequestMessage(HttpMethod.Get, $"/pictures/{name}");
        // The tag goes out without its quotes, which the typed header wouldn't take, hence no
        // validation.
        request.Headers.TryAddWithoutValidation("If-None-Match", served.Headers.ETag!.Tag.Trim('"'));
        var unchanged = await http.SendAsync(request);

        Assert.Equal((HttpStatusCode.OK, HttpStatusCode.Forbidden), (sent.StatusCode, again.StatusCode));
        Assert.Equal(Png, await served.Content.ReadAsByteArrayAsync());
        Assert.Equal(HttpStatusCode.NotModified, unchanged.StatusCode);
    }

    /// <summary>
    /// Null stands for a body of 9 &lt;&lt; 20 bytes, or 9 MiB, too large to write in an attribute.
    /// </summary>
    [Theory]
    [InlineData("<svg/>", HttpStatusCode.UnsupportedMediaType)]
    [InlineData(null, HttpStatusCode.RequestEntityTooLarge)]
    public async Task Only_pictures_of_a_sane_size_are_taken(string? text, HttpStatusCode expected)
    {
        await using var world = await TestWorld.StartAsync();
        using var http = new HttpClient { BaseAddress = new Uri(world.Server.WebAddress) };
        var key = world.Server.World.Pictures.Expect(player: 7, "a");

        var sent = await http.PutAsync($"/upload/{key}", text is null ? new ByteArrayContent(new byte[9 << 20]) : new StringContent(text));

        Assert.Equal(expected, sent.StatusCode);
        // A refused upload leaves nothing to claim under its key.
        Assert.Null(world.Server.World.Pictures.Take(key, player: 7));
    }

    /// <summary>
    /// Both headers accept anything, so it is the explicit text/html that brings the HTML page.
    /// </summary>
    [Theory]
    [InlineData("*/*", "text/plain", "](faq.txt)")]
    [InlineData("text/html,*/*;q=0.8", "text/html", "<a href=\"faq.txt\">")]
    public async Task A_page_comes_as_text_for_the_game_and_as_html_for_a_browser(string accept, string type, string link)
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        using var http = new HttpClient { DefaultRequestHeaders = { { "Accept", accept } } };

        var page = await http.GetAsync($"{world.Server.WebAddress}/pages/contact.txt");

        Assert.Equal(type, page.Content.Headers.ContentType?.MediaType);
        Assert.Contains(link, await page.Content.ReadAsStringAsync());
    }

    [Theory]
    [InlineData("/pictures/../world.db")]
    [InlineData("/pictures/..%2fworld.db")]
    [InlineData("/pictures/")]
    [InlineData("/")]
    public async Task Nothing_else_is_served(string path)
    {
        await using var world = await TestWorld.StartAsync();
        // Uri would otherwise resolve the dots itself, and /pictures/../world.db would leave the
        // client as /world.db.
        var uri = new Uri(world.Server.WebAddress + path, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });
        using var http = new HttpClient();

        Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync(uri)).StatusCode);
    }
}
