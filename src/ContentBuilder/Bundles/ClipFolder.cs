using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder.Bundles;

/// <summary>The avatars' clips. What stands before the first "_" names the bundle.</summary>
static class ClipFolder
{
    /// <summary>Every clip gets those of its curves that it lacks, so that nothing stays as the clip before left it.</summary>
    public const string Rest = "rest.xml";

    public static IEnumerable<BundlePlan> Plan(string folder)
    {
        if (!Directory.Exists(folder)) return [];

        var rest = Directory.GetFiles(folder, Rest);
        return Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories).Except(rest)
            .GroupBy(file => Path.GetFileNameWithoutExtension(file).Split('_')[0])
            .Select(group => new BundlePlan($"bundles/animation/{group.Key.ToLowerInvariant()}", [.. group, .. rest], bundle =>
            {
                var resting = rest.SelectMany(file => Load(file).Elements("curve")).ToList();
                foreach (var file in group) bundle.Add(Path.GetFileName(file), Completed(Load(file), resting));
            }));
    }

    static byte[] Completed(XElement clip, List<XElement> resting)
    {
        clip.Add(resting.ExceptBy(clip.Elements("curve").Select(Target), Target).ToList());
        return Encoding.UTF8.GetBytes(clip.ToString());

        static string? Target(XElement curve) => (string?)curve.Attribute("of");
    }

    public static XElement Load(string file)
    {
        try
        {
            return XElement.Load(file);
        }
        catch (XmlException e)
        {
            throw new ContentException(file, e.LineNumber, e.Message);
        }
    }
}
