/*
 * Loads every "personality.json" into a message whose id is its owner, then cross-checks them
 * against the items. The constructor fills two collections that the rest reads: the loaded files
 * and the names of the clips. `Table` packs the messages for clients without checking them.
 * `Faults` looks both ways, from each file to what it names and from each perfume back to its
 * file, so it needs the finished item table.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master;

/// <summary>What avatars do by their perfume, from the "personality.json" beside each perfume and that of the default.</summary>
sealed class PersonalityTable
{
    const string Default = "0000-0-000-PP";

    readonly List<MessageFile<PersonalityMasterItem>> personalities = [];
    readonly HashSet<string> clips;

    public PersonalityTable(string folder, string clipFolder, Action<Exception> fault)
    {
        // Kept without folder or extension, since a personality names a clip by its bare name.
        clips = [.. MasterTables.Files(clipFolder, "*.xml").Select(Path.GetFileNameWithoutExtension).OfType<string>()];
        foreach (var file in MasterTables.Files(folder, "personality.json"))
            MasterTables.Try(fault, () =>
            {
                var personality = new MessageFile<PersonalityMasterItem>(file);
                personality.Message.Id = personality.Owner;
                personalities.Add(personality);
            });
    }

    public PersonalityMasterList Table => new() { List = { personalities.Select(personality => personality.Message) } };

    /// <summary>
    /// Runs lazily: nothing is checked until a caller enumerates it. A fault doesn't end the
    /// checks, so one file can yield several.
    /// </summary>
    public IEnumerable<Exception> Faults(ItemTable items)
    {
        foreach (var file in personalities)
        {
            var personality = file.Message;
            if (personality.Param == null) yield return file.Fault("param", $"{personality.Id} has no 'param'");
            // The default's id is let through, as it need not belong to a perfume.
            if (personality.Id != Default && items.TypeOf(personality.Id) != ItemType.Perfume) yield return file.Fault("", $"{personality.Id} is no perfume");
            foreach (var (type, clip) in personality.Animations)
            {
                if (!IsType(type)) yield return file.Fault(type, $"there is no animation type {type}");
                // A clip may be empty, the name of another animation type or an XML file; only a
                // name that is none of these is a fault.
                if (clip != "" && !IsType(clip) && !clips.Contains(clip)) yield return file.Fault(clip, $"there is no clip {clip}");
            }
            foreach (var item in personality.IgnoreItems.Where(item => items.TypeOf(item) == ItemType.None)) yield return file.Fault(item, $"there is no item {item}");
        }

        // The way back: a perfume without a file is reported in the item's own file, at its
        // "type".
        var known = personalities.Select(personality => personality.Message.Id).ToHashSet();
        foreach (var perfume in items.All.Where(item => item.Message.Type == ItemType.Perfume && !known.Contains(item.Message.Id)))
            yield return perfume.Fault("type", $"{perfume.Message.Id} has no personality.json beside it");
    }

    static bool IsType(string name) => WireNames.TryParse<AnimationType>(name, out _);
}
