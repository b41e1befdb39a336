/*
 * Turns the text of a page into a whole HTML document: PagePart.Read splits the source, and each
 * part becomes at most one block, in the order of the source. The style is embedded, so no
 * stylesheet has to be published beside the page.
 */
using System.Net;
using Engine;

namespace ContentBuilder.Manifests;

/// <summary>A page as the player's browser shows it.</summary>
static class PageHtml
{
    /// <summary>
    /// The value "pre-line" shows line breaks within a part, which are written without any markup
    /// of their own.
    /// </summary>
    const string Style = """
        body { margin: 0; padding: 24px; background: #F6E9D8; color: #5A4636; font: 17px/1.8 "Noto Sans CJK JP", sans-serif }
        main { max-width: 640px; margin: auto; padding: 16px 36px 32px; background: #FFF9F0; border: 2px solid #FFF; border-radius: 24px;
          box-shadow: 0 4px 10px #5A463629 }
        h1 { font-size: 24px; text-align: center; padding-bottom: 12px; border-bottom: 4px dotted #EAD8C1 }
        h2 { font-size: 19px; color: #1C7548 }
        hr { border: 0; border-top: 4px dotted #EAD8C1 }
        p, li { white-space: pre-line; overflow-wrap: anywhere; word-break: auto-phrase }
        ul { margin: 4px 0 } li::marker { color: #5DBB8C }
        a { color: #1C7548; font-weight: bold }
        img { display: block; max-width: 100%; margin: 16px auto; border-radius: 18px }
        """;

    public static string Of(string page)
    {
        var parts = PagePart.Read(page).ConvertAll(part => part.Fill(new Dictionary<string, string>()));
        // The title is the first heading. A page without one gets an empty title.
        return $"""
            <!doctype html>
            <html lang="ja">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{WebUtility.HtmlEncode(parts.Find(part => part.Kind == PageKind.Heading)?.Text)}</title>
            <style>{Style}</style>
            <main>
            {string.Join('\n', parts.Select(Of))}
            </main>
            </html>
            """;
    }

    static string Of(PagePart part)
    {
        // Both are encoded before markup is put around them, so a quote in an address can't end
        // its attribute.
        string text = WebUtility.HtmlEncode(part.Text), address = WebUtility.HtmlEncode(part.Address);
        // "shop:1" is only for the game and its link becomes an empty line, while "https:"
        // addresses and those without a colon stay links.
        var onlyForTheGame = address.Contains(':') && !address.StartsWith("http", StringComparison.Ordinal);
        // Parts are rendered without knowing their neighbours, so each item gets a list of its
        // own.
        return part.Kind switch
        {
            PageKind.Heading => $"<h1>{text}</h1>",
            PageKind.Subheading => $"<h2>{text}</h2>",
            PageKind.Item => $"<ul><li>{text}</li></ul>",
            PageKind.Rule => "<hr>",
            PageKind.Picture => $"""<img src="{address}" alt="{text}">""",
            PageKind.Link => onlyForTheGame ? "" : $"""<p><a href="{address}">{text}</a></p>""",
            _ => $"<p>{text}</p>",
        };
    }
}
