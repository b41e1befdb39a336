/*
 * Checks the memory event's prices, opening time, weight and stamp card, and looks up the gacha
 * theme behind each stamp.
 */
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>The event that brings past gachas back.</summary>
sealed class MemoryEventKind() : ContentKind<MemoryEvent>("memory/*/event.json")
{
    protected override IEnumerable<ContentException> Faults(MessageFile<MemoryEvent> file, Sources sources)
    {
        var memory = file.Message;
        // The usual price is appended so that it is held to the minimum of 1 too. A first price
        // may equal it but not exceed it.
        if (memory.FirstPrices.Append(memory.Price).Any(price => price < 1 || price > memory.Price))
            yield return file.Fault("price", "each price lies between 1 and the usual one");
        if (memory.OpenMinutes is < 1 or >= 60) yield return file.Fault("open_minutes", "a memory is open for 1 to 59 minutes");
        if (memory.NewWeight < 1) yield return file.Fault("new_weight", "new memories have no chance");

        // A missing card becomes an empty list and gets the same fault as a card without stamps.
        var themes = memory.StampCard?.StampInfoList.Select(stamp => stamp.ThemeId).ToList() ?? [];
        if (themes.Count == 0 || themes.Distinct().Count() < themes.Count)
            yield return file.Fault("stamp_card", "the card needs stamps, each of another theme");
        foreach (var theme in themes) sources.Named<GachaTheme>($"{theme}", file);
    }
}
