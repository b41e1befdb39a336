/*
 * Checks that the note board's categories are distinct and cover each topic once.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The note board's categories and its chat page.</summary>
sealed class NoteBoardKind() : ContentKind<NoteBoard>("world/noteboard/board.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<NoteBoard> file, Sources sources)
    {
        var categories = file.Message.Categories;
        // A repeated id or name drops an entry: ids 1, 2 with names A, A leave one of two.
        if (categories.DistinctBy(one => one.Id).DistinctBy(one => one.Name).Count() < categories.Count)
            yield return file.Fault("categories", "two categories share an id or a name");
        // All values of the enum are checked, so a new topic needs a category too.
        foreach (var topic in Enum.GetValues<NoteTopic>().Where(topic => categories.Count(one => one.Topic == topic) != 1))
            yield return file.Fault("categories", $"the topic {topic} needs exactly one category");
    }
}
