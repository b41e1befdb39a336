/*
 * Loads pages from a small local server into a page view and checks what it shows, how its history
 * moves and which events it raises. The constructor subscribes to the view's four events and
 * writes them into one list, whose length tells the tests when a load has ended and whose order
 * they compare. LoadHome comes first in each test, since the links and the picture are on that
 * page.
 */
using System.Text;
using Engine.Tests.Assets;
using R3;

namespace Engine.Tests.Canvas;

public sealed class PageViewTests : IDisposable
{
    /// <summary>
    /// The constructor adds 25 headings to this, which makes the page long enough to scroll.
    /// </summary>
    const string Home = """
        # お知らせ
        Hello {{nickname}},
        second line

        - one
        ![cat](cat.png)
        [More](/more)
        [Say](game://open?url=http%3A%2F%2Fx%2F%3Fa&code={{nickname}})
        [End](close:)
        """;

    readonly Headless phone = Headless.Start();
    readonly SmallServer server = new();
    readonly PageView view;
    readonly List<string> heard = [];

    public PageViewTests()
    {
        var root = new Box("root");
        root.Add<Engine.Canvas>();
        view = new Box("view", root) { AnchorMin = System.Numerics.Vector2.Zero, AnchorMax = System.Numerics.Vector2.One }.Add<PageView>();
        // The second word of the request line is the path, as in "GET /home HTTP/1.1".
        server.Answer = () => server.Heard.Split(' ')[1] switch
        {
            "/home" => Page(Home + string.Concat(Enumerable.Repeat("\n# and so on", 25))),
            "/more" => Page("# More"),
            "/cat.png" => SmallServer.Page("200 OK", new Texture(1372, 100).ToPng(), "Content-Type: image/png\r\n"),
            _ => SmallServer.Page("404 Not Found", []),
        };
        view.Finished.Subscribe(_ => heard.Add("finished"));
        view.Failed.Subscribe(error => heard.Add(error));
        view.CloseAsked.Subscribe(_ => heard.Add("close"));
        view.Message.Subscribe(
            message => heard.Add($"{message.Path} {string.Join(' ', message.Args.Select(arg => arg.Key + "=" + arg.Value))}"));
    }

    public void Dispose()
    {
        server.Dispose();
        phone.Dispose();
    }

    [Fact]
    public void Links_lead_to_pages_and_back()
    {
        LoadHome();
        view.Scroll.Normalized = new(0, 0.9f);
        phone.Step();
        phone.Tap("More");
        // The first entry is from the home page, the second from this one.
        Assert.True(phone.Until(() => heard.Count == 2));
        Assert.Equal(["More"], Texts());
        Assert.Equal(1, view.Scroll.Normalized.Y);
        Assert.Equal((true, false), (view.CanBack, view.CanForward));

        view.Back();
        phone.Step();
        Assert.Equal("お知らせ", view.Title);
        // A place without a value is left empty. The page is back after one step, with no wait for
        // an event, and at its old scroll position.
        Assert.Equal("Hello ,\nsecond line", Texts()[0]);
        Assert.Equal(0.9, view.Scroll.Normalized.Y, 0.01);
        Assert.Equal((false, true), (view.CanBack, view.CanForward));

        Load("nowhere");
        Assert.StartsWith("404", heard[^1]);
        // A new load drops the pages ahead, even when it fails.
        Assert.False(view.CanForward);
    }

    [Fact]
    public void A_second_tap_on_a_link_whose_page_is_on_its_way_leaves_one_step_back()
    {
        LoadHome();
        // The second tap comes after 1 of the 2 that an answer takes, so the first load is still
        // under way.
        phone.Delay = _ => 2;
        phone.Tap("More");
        phone.Run(1);
        phone.Tap("More");
        Assert.True(phone.Until(() => heard.Count == 2));

        view.Back();
        phone.Step();

        Assert.Equal("Hello ,\nsecond line", Texts()[0]);
        Assert.False(view.CanBack);
    }

    [Fact]
    public void An_answer_that_is_no_page_is_not_shown()
    {
        LoadHome();
        // The server answers 200 here, so it is the content type that makes the load fail. It
        // still counts as a step, from which Back returns.
        Load("cat.png");
        Assert.EndsWith("cat.png is no page but image/png.", heard[^1]);
        Assert.Empty(Texts());

        view.Back();
        phone.Step();
        Assert.Contains("Hello ,\nsecond line", Texts());
    }

    [Fact]
    public async Task Values_fill_their_places_and_links_tell_the_game()
    {
        LoadHome();
        // The value holds link markup and an ampersand on purpose. It must show as plain text, and
        // must not split the link's arguments when put into them.
        await view.CallAsync("setFormVal", """{"nickname": "[x](close:) & y", "appid": 7}""");
        Assert.Contains("Hello [x](close:) & y,\nsecond line", Texts());

        phone.Tap("Say");
        phone.Tap("End");

        // The url arrives percent-decoded, and filling in values raises no second "finished".
        Assert.Equal(["finished", "open url=http://x/?a code=[x](close:) & y", "close"], heard);
    }

    [Fact]
    public void Wide_pictures_shrink_to_the_page()
    {
        LoadHome();
        // Half of 1372 by 100, so the proportions are kept.
        Assert.Equal(new(686, 50), view.Node.Below<Picture>()[0].Box.Rect.Size);
    }

    /// <summary>Waits for the picture too, which moves the links.</summary>
    void LoadHome()
    {
        Load("home");
        Assert.True(phone.Until(() => view.Node.Below<Picture>().Count == 1));
        phone.Step();
    }

    void Load(string page)
    {
        // Counted before the load starts, so that an event raised at once isn't missed.
        var before = heard.Count;
        view.Load(server.Url + page);
        Assert.True(phone.Until(() => heard.Count > before));
    }

    string[] Texts() => [.. view.Node.Below<Label>().Select(label => label.Text)];

    static byte[] Page(string text) =>
        SmallServer.Page("200 OK", Encoding.UTF8.GetBytes(text), "Content-Type: text/plain; charset=utf-8\r\n");
}
