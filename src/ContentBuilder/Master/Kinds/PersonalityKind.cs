/*
 * Checks the avatars' behaviour for each perfume and gathers it in one table. Complete takes the
 * id from the file, and Faults compares it with the items and the animations with the clips on
 * disk. Publish adds all entries to the master list and also records faults for perfumes that lack
 * a personality.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>What avatars do by their perfume, from the "personality.json" beside each perfume and that of the default.</summary>
sealed class PersonalityKind() : ContentKind<PersonalityMasterItem>("items/*/personality.json")
{
    /// <summary>
    /// The default belongs to no perfume, so Faults exempts this id from the perfume check.
    /// </summary>
    const string Default = "0000-0-000-PP";

    protected override void Complete(MessageFile<PersonalityMasterItem> file, Sources sources) => file.Message.Id = file.Name;

    protected override IEnumerable<ContentException> Faults(MessageFile<PersonalityMasterItem> file, Sources sources)
    {
        var personality = file.Message;
        // Clips are known by their file names without the extension, so "clips/walk.xml" is found
        // as "walk".
        var clips = MasterTables.Files(Path.Combine(sources.Folder, "clips"), "*.xml").Select(Path.GetFileNameWithoutExtension).ToHashSet();
        if (personality.Param == null) yield return file.Fault("param", $"{personality.Id} has no 'param'");
        if (personality.Id != Default && sources.Items.TypeOf(personality.Id) != ItemType.Perfume)
            yield return file.Fault("", $"{personality.Id} is no perfume");
        foreach (var (type, clip) in personality.Animations)
        {
            if (!IsType(type)) yield return file.Fault(type, $"there is no animation type {type}");
            // The value may be empty, the name of another animation type, or a clip. It is a fault
            // only if it is none of the three.
            if (clip != "" && !IsType(clip) && !clips.Contains(clip)) yield return file.Fault(clip, $"there is no clip {clip}");
        }
        foreach (var item in personality.IgnoreItems.Where(item => sources.Items.Find(item) is null))
            yield return file.Fault(item, $"there is no item {item}");
    }

    protected override void Publish(IReadOnlyList<PersonalityMasterItem> entries, Sources sources)
    {
        sources.Table<PersonalityMasterList>().List.AddRange(entries);
        sources.Faults.AddRange(sources.Items.Lacking(ItemType.Perfume, "personality.json"));
    }

    static bool IsType(string name) => WireNames.TryParse<AnimationType>(name, out _);
}
