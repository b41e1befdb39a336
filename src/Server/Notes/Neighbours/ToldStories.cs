namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>When each of the neighbours' pages was last written. It belongs to the world, since townsfolk share their voices.</summary>
sealed class ToldStories : Document
{
    /// <summary>By subject.</summary>
    public Dictionary<string, long> At { get; set; } = [];

    /// <summary>When somebody last wrote about a player.</summary>
    public long NewsAt { get; set; }

    /// <summary>Asking for water, offering fruit and trading are everyday matters, which come again and again.</summary>
    public static bool IsStory(NoteTopic topic) => topic is not (NoteTopic.Water or NoteTopic.Fruit or NoteTopic.Trade);

    /// <summary>Whether the town hasn't read it lately. Even everyday pages take turns, and players aren't talked about each day.</summary>
    public static bool IsFresh(Call call, NoteScript script)
    {
        var rules = call.Rules.Of<NoteRules>();
        return HasPassed(ToldAt(call, script), IsStory(script.Topic) ? rules.RetellDays : rules.RestDays)
            && (script.After == NoteOccasion.Any || HasPassed(call.Get<ToldStories>(0).NewsAt, rules.RestDays));

        bool HasPassed(long time, int days) => call.Now >= call.EndOf(time, days * Time.Day);
    }

    /// <summary>
    /// How soon a page should be told: during a feast, an event, or after a friend's deed before all else, then what belongs to a few
    /// months. 0 for everyday matters, and for what is no news.
    /// </summary>
    public static int UrgencyOf(Call call, NoteScript script) =>
        !IsStory(script.Topic) || !IsFresh(call, script) ? 0
        : script.During != "" || script.After != NoteOccasion.Any ? 3
        : script.Months.Count > 0 ? 2
        : 1;

    public static long ToldAt(Call call, NoteScript script) => call.Get<ToldStories>(0).At.GetValueOrDefault(script.Subject);

    public static void Note(Call call, NoteScript script)
    {
        var told = call.Edit<ToldStories>(0);
        told.At[script.Subject] = call.Now;
        if (script.After != NoteOccasion.Any) told.NewsAt = call.Now;
    }
}
