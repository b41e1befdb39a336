/*
 * Publishes the "pages" folder: Write checks the links of all text pages, copies or draws what has
 * changed, deletes what has no source and then writes an HTML twin of each text page. The
 * published names from NameOf are the keys for all of these steps.
 */
using System.Text;
using System.Text.RegularExpressions;
using ContentBuilder.Bundles;
using ContentBuilder.Drawings;

namespace ContentBuilder.Manifests;

/// <summary>
/// The simple pages that the game shows like web pages, their twins for the browser, and the pictures in them.
/// What they lead to must be there.
/// </summary>
static partial class Pages
{
    public static void Write(string content, string build)
    {
        var folder = Path.Combine(content, "pages");
        if (!Directory.Exists(folder)) return;

        // Two sources with one published name, such as "a.svg" and "a.png", make ToDictionary
        // throw.
        var sources = Directory.GetFiles(folder).ToDictionary(NameOf);
        // All faults are gathered before the first write, so a failing run leaves the target as it
        // was.
        var faults = sources.Values.Where(IsText).SelectMany(page => Faults(page, sources.Keys)).ToList();
        if (faults.Count > 0) throw new AggregateException(faults);

        var target = Directory.CreateDirectory(Path.Combine(build, "pages")).FullName;
        foreach (var (name, source) in sources)
        {
            var (file, changed) = (Path.Combine(target, name), File.GetLastWriteTimeUtc(source));
            // Times are compared for equality, so a source set back to an older time is published
            // again too.
            if (File.Exists(file) && File.GetLastWriteTimeUtc(file) == changed) continue;

            ContentBuild.Write(
                file, Path.GetExtension(source) == ".svg" ? PublishedPictures.Draw(Drawing.Load(source)) : File.ReadAllBytes(source));
            // Without the source's time on the copy, the next run would take it for changed.
            File.SetLastWriteTimeUtc(file, changed);
        }
        // This also deletes the twins of the last run, which have no key here, so it must come
        // before they are written.
        foreach (var old in Directory.GetFiles(target).Where(file => !sources.ContainsKey(Path.GetFileName(file)))) File.Delete(old);
        foreach (var (name, source) in sources.Where(page => IsText(page.Value)))
        {
            var html = Encoding.UTF8.GetBytes(PageHtml.Of(File.ReadAllText(source)));
            ContentBuild.Write(Path.Combine(target, Path.ChangeExtension(name, ".html")), html);
        }
    }

    static string NameOf(string source) =>
        Path.GetExtension(source) == ".svg" ? Path.GetFileNameWithoutExtension(source) + ".png" : Path.GetFileName(source);

    public static bool IsText(string file) => Path.GetExtension(file) == ".txt";

    /// <summary>
    /// "![x](a.png)" must name a published file that isn't a page, "[x](b.txt)" one that is. A
    /// drawing is linked as ".png", and addresses with a colon aren't checked.
    /// </summary>
    static IEnumerable<ContentException> Faults(string page, ICollection<string> names) =>
        from line in File.ReadLines(page).Index()
        from Match link in Link().Matches(line.Item)
        let isPicture = link.Groups[1].Length > 0
        let to = link.Groups[2].Value
        where !to.Contains(':') && (!names.Contains(to) || IsText(to) == isPicture)
        select new ContentException(page, line.Index + 1, $"there is no {(isPicture ? "picture" : "page")} '{to}'");

    [GeneratedRegex(@"(!?)\[[^\]]*\]\(([^)\s]+)\)")]
    private static partial Regex Link();
}
