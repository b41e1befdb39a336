/*
 * Checks every clip below "clips" against the avatars' rig, the sounds and the objects on disk.
 * The public Faults loads what all clips share, including the curves of the resting clips, and the
 * private one walks the parts of each clip. CurveFault and EventFault return a message or null, to
 * which the file and line are then added.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using ContentBuilder.Bundles;
using ContentBuilder.Items;
using ContentBuilder.Sounds;
using Engine;

namespace ContentBuilder.Checks;

/// <summary>The avatars' clips move bones that exist, and their events do something.</summary>
static class ClipCheck
{
    /// <summary>
    /// Names missing here are reported as unknown. For those without an arm of their own in
    /// EventFault, being listed is the whole check.
    /// </summary>
    static readonly HashSet<string> events =
    [
        "AddObject", "DelObject", "DelObjectAll", "PlaySE", "PlaySystemSE", "PlayVoice", "StandUp", "SitDown", "Direction",
        "FlipDirectionLR", "ForceOrder", "PauseSpring", "ResumeSpring", "Photo",
    ];

    public static IEnumerable<ContentException> Faults(string content)
    {
        var clips = Path.Combine(content, "clips");
        // Content without clips needs no rig, so this comes before loading it.
        if (!Directory.Exists(clips)) return [];

        var rig = Rig.Load(Path.Combine(content, Rig.File));
        var sounds = SoundFolder.Find(Path.Combine(content, "sounds")).Select(sound => sound.Key).ToHashSet();
        var files = Directory.GetFiles(clips, "*.xml", SearchOption.AllDirectories);
        // The curves of all resting clips go into one set, so a target counts as resting if any of
        // them has it.
        var resting = files.Where(file => Path.GetFileName(file) == ClipFolder.Rest).SelectMany(Curves).ToHashSet();
        return files.SelectMany(file => Faults(file, rig, resting, sounds, path => IsObject(content, path)));
    }

    static IEnumerable<string> Curves(string file) => ClipFolder.Load(file).Elements("curve").Select(curve => Text(curve, "of"));

    static IEnumerable<ContentException> Faults(
        string file, Rig rig, HashSet<string> resting, HashSet<string> sounds, Predicate<string> hasObject)
    {
        XElement clip;
        try
        {
            clip = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException e)
        {
            return [new(file, e.LineNumber, e.Message)];
        }
        // Each part gives at most one fault, as the helpers stop at their first. Clips may hold
        // curves and events only.
        return from part in clip.Elements()
               let fault = part.Name.LocalName switch
               {
                   "curve" => CurveFault(part, rig, resting),
                   "event" => EventFault(Text(part, "name"), Text(part, "text"), rig, sounds, hasObject),
                   var other => $"a clip has no '{other}'",
               }
               where fault is not null
               select new ContentException(file, ((IXmlLineInfo)part).LineNumber, fault);
    }

    static string? CurveFault(XElement curve, Rig rig, HashSet<string> resting)
    {
        var target = Text(curve, "of");
        // The bone is the last step of the path before the first dot: "a/b.c" gives "b".
        var node = target.Split('.')[0].Split('/')[^1];
        if (!rig.Has(node)) return $"the avatars have no '{node}'";

        if (Text(curve, "keys").Split(',').Select(key => key.Trim())
            .FirstOrDefault(key => !ClipKey.TryParse(key, CultureInfo.InvariantCulture, out _)) is { } wrong) return $"'{wrong}' is no key";

        // The whole target is compared here, not just the bone: a resting curve for "a/b.c"
        // doesn't cover "a/b.d".
        return resting.Contains(target) ? null : $"{ClipFolder.Rest} has no '{target}', so the next clip would leave it as it is";
    }

    /// <summary>
    /// The arms for an object run in order, so the bone is checked only once the place is a whole
    /// number from 1. "0@b@p" fails at its place, "1@b" for having two parts instead of three.
    /// </summary>
    static string? EventFault(string name, string text, Rig rig, HashSet<string> sounds, Predicate<string> hasObject) => name switch
    {
        "PlaySE" or "PlaySystemSE" or "PlayVoice" when !sounds.Contains(text) => $"there is no sound '{text}'",
        "AddObject" => text.Split('@') switch
        {
            [var index, _, _] when !int.TryParse(index, out var number) || number < 1 => $"'{index}' is no place for an object",
            [_, var bone, _] when !rig.Has(bone) => $"the avatars have no '{bone}'",
            [_, _, var path] when !hasObject(path) => $"there is no object '{path}'",
            [_, _, _] => null,
            _ => "an object needs its place, a bone and a path, with '@' between them",
        },
        _ => events.Contains(name) ? null : $"there is no event '{name}'",
    };

    /// <summary>
    /// Avatars hold items and props, named with their bundle: "avorin/fashion/items/1-2/1-2-3-F", "avorin/props/tea/cup".
    /// </summary>
    static bool IsObject(string content, string path) => path.Split('/') switch
    {
        ["avorin", "fashion" or "pot", "items", var group, var id] =>
            id.StartsWith(group + "-", StringComparison.Ordinal) && Directory.Exists(Path.Combine(content, "items", id)),
        ["avorin", "props", var folder, var name] => File.Exists(Path.Combine(content, "props", folder, name + ".xml")),
        _ => false,
    };

    /// <summary>
    /// A missing attribute reads as empty text, so an event without a name becomes a reported
    /// fault, not an exception.
    /// </summary>
    static string Text(XElement part, string attribute) => (string?)part.Attribute(attribute) ?? "";
}
