namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>When each of the neighbours' pages was last written. It belongs to the world, since townsfolk share their voices.</summary>
sealed class ToldStories : Document
{
    /// <summary>By subject.</summary>
    public Dictionary<string, long> At { get; set; } = [];

    /// <summary>Asking for water, offering fruit and trading are everyday matters, which come again and again.</summary>
    public static bool IsStory(NoteTopic topic) => topic is not (NoteTopic.Water or NoteTopic.Fruit or NoteTopic.Trade);

    public static bool IsNew(Call call, NoteScript script) => IsStory(script.Topic)
        && call.Now >= call.EndOf(ToldAt(call, script), call.Rules.Of<NoteRules>().RetellDays * Time.Day);

    public static long ToldAt(Call call, NoteScript script) => call.Get<ToldStories>(0).At.GetValueOrDefault(script.Subject);

    public static void Note(Call call, NoteScript script) => call.Edit<ToldStories>(0).At[script.Subject] = call.Now;
}
