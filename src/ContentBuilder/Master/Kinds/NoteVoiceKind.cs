/*
 * Checks what a neighbour writes on the note board. A voice without lines for one of the answers
 * is refused at once. Then the characters and schedules it names are looked up, and the faults of
 * its texts are returned together, with the length check borrowed from CharacterKind.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>What neighbours write on the note board. A file has the name of a character or of a manner of the townsfolk.</summary>
sealed class NoteVoiceKind() : ContentKind<NoteVoice>("world/noteboard/voices/*.json")
{
    const int LongestSubject = 40, LongestText = 300;

    protected override IEnumerable<ContentException> Faults(MessageFile<NoteVoice> file, Sources sources)
    {
        var voice = file.Message;
        IReadOnlyList<string>[] answers =
            [voice.Watered, voice.Admired, voice.Offers, voice.Chats, voice.Advice, voice.Replies, voice.Waiting];
        if (answers.Any(lines => lines.Count == 0)) throw file.Fault("pages", "a voice has each kind of answer");

        var thread = voice.Pages.SelectMany(page => page.Thread).ToList();
        foreach (var line in thread) sources.Named<Character>(line.By, file);
        // An empty During names no schedule, so such a page is left out of the lookup.
        foreach (var page in voice.Pages.Where(page => page.During != "")) sources.Named<Schedule>(page.During, file);
        return
        [
            .. CharacterKind.TooLong(voice.Pages.Select(page => page.Subject), LongestSubject, file),
            .. CharacterKind.TooLong([.. voice.Pages.Select(page => page.Text), .. thread.Select(line => line.Text)], LongestText, file),
            .. CharacterKind.TooLong([.. answers.SelectMany(lines => lines), .. voice.Hints.Select(hint => hint.Text)], LongestText, file),
            .. voice.Pages.GroupBy(page => page.Subject).Where(group => group.Count() > 1)
                .Select(group => file.Fault(group.Key, "two pages share a subject, by which the town remembers what it has read")),
        ];
    }
}
