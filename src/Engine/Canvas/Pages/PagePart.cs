namespace Engine;

using System.Text.RegularExpressions;

/// <summary>
/// One block of a page. Pages are plain texts: "# heading", "## smaller heading", "- item", "[link](address)" and "![picture](address)"
/// each have a line of their own, "---" draws a line, all else is text. "{{name}}" stands for a value that the game fills in.
/// </summary>
sealed partial record PagePart(PageKind Kind, string Text, string Address = "")
{
    public static List<PagePart> Read(string page)
    {
        var parts = new List<PagePart>();
        var goesOn = false;
        foreach (var raw in page.Split('\n'))
        {
            var line = raw.Trim();
            var part = Parse(line);
            if (part.Kind == PageKind.Text && goesOn && line != "") parts[^1] = parts[^1] with { Text = parts[^1].Text + "\n" + line };
            else if (line != "") parts.Add(part);
            goesOn = part.Kind is PageKind.Text or PageKind.Item && line != "";
        }
        return parts;
    }

    /// <summary>The part with its values filled in. They come last, so that what players write can't add links.</summary>
    public PagePart Fill(IReadOnlyDictionary<string, string> values) => this with
    {
        Text = Blank().Replace(Text, match => values.GetValueOrDefault(match.Groups[1].Value, "")),
        Address = Blank().Replace(Address, match => Uri.EscapeDataString(values.GetValueOrDefault(match.Groups[1].Value, ""))),
    };

    static PagePart Parse(string line)
    {
        if (line == "---") return new(PageKind.Rule, "");
        if (line.StartsWith("# ", StringComparison.Ordinal)) return new(PageKind.Heading, line[2..]);
        if (line.StartsWith("## ", StringComparison.Ordinal)) return new(PageKind.Subheading, line[3..]);
        if (line.StartsWith("- ", StringComparison.Ordinal)) return new(PageKind.Item, line[2..]);
        if (Reference().Match(line) is { Success: true } found)
            return new(found.Groups[1].Length > 0 ? PageKind.Picture : PageKind.Link, found.Groups[2].Value, found.Groups[3].Value);

        return new(PageKind.Text, line);
    }

    [GeneratedRegex(@"^(!?)\[([^\]]*)\]\(([^)\s]+)\)$")]
    private static partial Regex Reference();

    [GeneratedRegex(@"\{\{(\w+)\}\}")]
    private static partial Regex Blank();
}
