/*
 * Turns the parts of a page into boxes stacked in a scrolled column. Show destroys the old boxes,
 * builds new ones through Add and lays the column out at once. Pictures come later: FillAsync
 * loads each into the empty block left for it. The textures stay in a cache by address when the
 * boxes go, so a page shown again needs no new download until ForgetPictures destroys them. Taps
 * on links go out through the follow callback.
 */
namespace Engine;

/// <summary>The boxes of a page that is shown.</summary>
sealed class PageBody
{
    const float Edge = 32;

    readonly Action<string> follow;
    readonly Dictionary<string, Texture?> pictures = [];
    readonly ScrollView view;
    readonly Box content;

    public PageBody(Box around, Action<string> follow)
    {
        this.follow = follow;
        var window = new Box("page", around) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        window.Add<Mask>();
        window.Add<Image>().Color = Color.None;

        // Hangs from the window's top with the pivot on its upper edge, so it grows downwards as
        // parts are added.
        content = new("content", window) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) };
        var column = content.Add<Column>();
        column.Insets = new(Edge);
        column.Spacing = 20;
        column.Stretch = true;
        content.Add<Fit>().High = true;

        view = window.Add<ScrollView>();
        view.Content = content;
    }

    public ScrollView Scroll => view;

    public void Show(IEnumerable<PagePart> parts, string address)
    {
        Clear();
        foreach (var part in parts) Add(part, address);
        // The caller sets the scroll position right after this, which is worked out from the
        // content's size.
        Layout.Now(content);
    }

    public void Clear()
    {
        foreach (var old in content.Children) old.Destroy();
    }

    public void ForgetPictures()
    {
        foreach (var picture in pictures.Values) picture?.Destroy();
        pictures.Clear();
    }

    void Add(PagePart part, string address)
    {
        switch (part.Kind)
        {
            case PageKind.Heading: WriteHeading(part.Text, 36).Align = Align.Top; break;
            case PageKind.Subheading:
                // Sets a subheading apart from what comes before it; at the top of a page there is
                // nothing to part from.
                if (content.Children.Count > 0) Block("space", 0);
                WriteHeading(part.Text, 30).Color = Palette.Of("leaf-dark");
                break;
            case PageKind.Text: Write(content, part.Text, 26); break;
            case PageKind.Item: AddItem(part.Text); break;
            case PageKind.Link: AddLink(part); break;
            // Relative addresses start from the page's own: "b.png" on "/help/a" gives
            // "/help/b.png". One that can't be resolved leaves no block.
            case PageKind.Picture when Uri.TryCreate(new(address), part.Address, out var picture):
                var block = Block("picture", 0);
                FillAsync(block, picture.AbsoluteUri).Forget(block.Gone);
                break;
            case PageKind.Rule: Block("line", 2).Add<Image>().Color = Palette.Of("paper-shade"); break;
        }
    }

    void AddItem(string text)
    {
        var item = Block("item", 0);
        var row = item.Add<Row>();
        row.Spacing = 8;
        item.Add<Fit>().High = true;
        // The bullet is only as wide as its sign; the text beside it stretches over the rest of
        // the row.
        var mark = Write(item, "・", 26);
        mark.Color = Palette.Of("leaf-dark");
        mark.Node.Get<Fit>()!.Wide = true;
        var rest = Write(item, text, 26).Node.Add<Hint>();
        rest.Stretch = new(1, 0);
        rest.Least = new(0, -1);
    }

    void AddLink(PagePart part)
    {
        var link = Block(part.Text, 0);
        var inside = link.Add<Column>();
        inside.Insets = new(24, 16, 24, 16);
        inside.Stretch = true;
        link.Add<Fit>().High = true;
        link.Add<Mask>().Radius = 12;
        var paper = new Box("paper", link) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        // The paper fills the link by its anchors, so the column must not place it among the
        // words.
        paper.Add<Hint>().Ignore = true;
        paper.Add<Image>().Color = Palette.Of("paper-shade");
        link.Add<Button>().Clicked.Subscribe(_ => follow(part.Address));
        var words = Write(link, part.Text, 26);
        words.Color = Palette.Of("leaf-dark");
        words.Bold = true;
    }

    async Task FillAsync(Box block, string address)
    {
        if (!pictures.TryGetValue(address, out var texture))
        {
            using var request = new WebRequest(address) { Timeout = 20 };
            await request.SendAsync(block.Gone);
            // A missing texture is stored as null too, so that address isn't requested again until
            // ForgetPictures.
            pictures[address] = texture = request.Texture;
        }
        if (texture == null) return;

        var size = new Vector2(texture.Width, texture.Height);
        // Shrinks to the width between the insets but never enlarges: with content 664 wide, 600
        // are free, so 1000 by 500 becomes 600 by 300.
        size *= Math.Min(1, (content.Rect.Width - 2 * Edge) / size.X);
        block.Add<Hint>().Wanted = new(-1, size.Y);
        var frame = new Box("frame", block) { Grow = size };
        frame.Add<Mask>().Radius = 18;
        new Box("pixels", frame) { Grow = size }.Add<Picture>().Source = texture;
    }

    Label WriteHeading(string text, float size)
    {
        var heading = Write(content, text, size);
        heading.Bold = true;
        return heading;
    }

    Box Block(string name, float height) => new(name, content) { Grow = new(0, height) };

    static Label Write(Box above, string text, float size)
    {
        var box = new Box("text", above);
        var label = box.Add<Label>();
        label.Text = text;
        label.Size = size;
        label.Align = Align.TopLeft;
        box.Add<Fit>().High = true;
        return label;
    }
}
