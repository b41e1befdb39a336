/*
 * Checks WebRequest from Send to its result, against a SmallServer and against file addresses. A
 * test prepares the server's answer, builds a request and hands it to Run, which sends it and
 * turns the Headless loop until the request is done; only then are failure, status and content
 * read. Constructor and Dispose give each test a temporary folder of its own. Files is pointed at
 * that folder before anything else runs, because the tests take their paths from Files.Cache.
 */
using System.Text;

namespace Engine.Tests.Assets;

public sealed class WebRequestTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("web-").FullName;
    // Started by the test itself, whose context it must replace.
    Headless phone => field ??= Headless.Start();
    readonly SmallServer server = new();

    public WebRequestTests() => Files.Use(folder);

    public void Dispose()
    {
        server.Dispose();
        phone.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Sends_method_headers_and_body_and_hands_over_the_answer()
    {
        // The body goes out as UTF-8 bytes and must come back as the same text. Asking for "etag"
        // must find "ETag", so header names match in either case.
        server.Answer = () => SmallServer.Page("201 Created", "ねこ"u8.ToArray(), "ETag: \"abc\"\r\n");
        using var request = new WebRequest(server.Url + "up?x=1")
        {
            Method = "PUT",
            Body = [1, 2, 3],
            Headers = { ["Content-Type"] = "image/png", ["If-None-Match"] = "bare" },
        };

        Run(request);

        Assert.StartsWith("PUT /up?x=1 ", server.Heard);
        Assert.Contains("Content-Type: image/png\r\n", server.Heard);
        Assert.Contains("If-None-Match: bare\r\n", server.Heard);
        // The three raw bytes must follow the blank line directly, with nothing after them.
        Assert.EndsWith("\r\n\r\n\x1\x2\x3", server.Heard);
        Assert.Equal((Failure.None, 201, "ねこ", "\"abc\""), (request.Failure, request.Status, request.Text, request.Answered("etag")));
    }

    [Fact]
    public void Pictures_arrive_as_textures()
    {
        var picture = new Texture(3, 2).ToPng();
        server.Answer = () => SmallServer.Page("200 OK", picture);
        using var request = new WebRequest(server.Url);

        Run(request);

        Assert.Equal((3, 2), (request.Texture!.Width, request.Texture.Height));
    }

    /// <summary>
    /// A 304 counts as no failure yet leaves no file. An answer that breaks off 5 bytes early loses
    /// even its status: 200 was sent, but 0 is reported.
    /// </summary>
    [Theory]
    [InlineData("404 Not Found", 0, Failure.Protocol, 404)]
    [InlineData("304 Not Modified", 0, Failure.None, 304)]
    [InlineData("200 OK", 5, Failure.Connection, 0)]
    [InlineData("200 OK", 0, Failure.None, 200)]
    public void A_file_appears_only_after_a_complete_good_answer(string status, int missing, Failure failure, int reported)
    {
        var path = Path.Combine(Files.Cache, "bundles", "a");
        server.Answer = () => SmallServer.Page(status, status.StartsWith('3') ? [] : new byte[70_000], missing: missing);
        using var request = new WebRequest(server.Url) { SaveTo = path };

        Run(request);

        Assert.Equal((failure, reported), (request.Failure, request.Status));
        Assert.Equal(status == "200 OK" && missing == 0, File.Exists(path));
        // Counting the whole cache also catches a partial download left under another name.
        Assert.Equal(File.Exists(path) ? 1 : 0, Directory.GetFiles(Files.Cache, "*", SearchOption.AllDirectories).Length);
    }

    [Fact]
    public void Time_outs_and_dead_servers_are_failed_connections()
    {
        // Far longer than the time-out of 0.2, so that only the time-out can end the slow request.
        server.Delay = TimeSpan.FromSeconds(20);
        using var slow = new WebRequest(server.Url) { Timeout = 0.2f };
        using var dead = new WebRequest("http://127.0.0.1:1/");
        using var strange = new WebRequest("ftp://127.0.0.1/");
        foreach (var request in new[] { slow, dead, strange })
        {
            Run(request);
            Assert.Equal((Failure.Connection, 0), (request.Failure, request.Status));
            Assert.NotEmpty(request.Error);
        }
    }

    [Fact]
    public void File_addresses_reach_the_games_folders_only()
    {
        // The blank and the '#' enter the address unescaped. Read as the start of a fragment, '#'
        // would cut the path short after "a b".
        var own = Path.Combine(Files.Cache, "a b#1.txt");
        File.WriteAllText(own, "mine");

        Assert.Equal("mine", Run(new("file://" + own)).Text);
        Assert.Equal(404, Run(new("file://" + own + "x")).Status);
        Assert.Equal(403, Run(new("file:///etc/hostname")).Status);
        // This path begins with a permitted folder and then climbs out of it, so comparing
        // beginnings is not enough to refuse it.
        Assert.Equal(403, Run(new($"file://{Files.Cache}/../../../etc/hostname")).Status);
    }

    WebRequest Run(WebRequest request)
    {
        request.Send();
        // Send must return before the request is done, even where the address can only fail; the
        // end arrives while the phone runs.
        Assert.False(request.Done);
        Assert.True(phone.Until(() => request.Done, 1));
        return request;
    }
}
