namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Server.Stores;
using Varnel.Ostrel.Server.World;

/// <summary>The game's own page for each announced store. It is made when somebody first asks for it, and ends with the wait.</summary>
static class ChatPage
{
    const int ItemsShown = 6;

    public static bool IsRunning(Call call, string id) => Opening(call, id) is not null;

    /// <summary>Null unless the id is that of the running wait.</summary>
    public static NotePage? Open(Call call, string id)
    {
        if (Opening(call, id) is not { } opening) return null;

        foreach (var ended in Pages.Of(call, 0).ToList()) Pages.Delete(call, ended);
        var chat = Pages.Board(call).Chat;
        var page = call.Edit<NotePage>(0, id);
        page.Subject = chat.Subject;
        page.Entry = new NoteEntry { CreatedAt = opening.Start, Text = chat.Text, Items = Preview(call) };
        NoteSeeds.FillChat(call, page);
        return page;
    }

    static PremiumOpening? Opening(Call call, string id) =>
        PremiumOpenings.Current(call) is { } opening && opening.PageId == id ? opening : null;

    /// <summary>The rarest of what the announced stores will sell, after what they sell for the first time.</summary>
    static List<NoteEntry.Attachment> Preview(Call call) =>
    [
        .. StoreRun.Announced(call).SelectMany(run => run.Offers, (_, offer) => offer.ItemId).Distinct()
            .OrderByDescending(id => call.Item(id).StartAt > call.Now).ThenByDescending(id => call.Item(id).Rarity)
            .Take(ItemsShown).Select(id => new NoteEntry.Attachment(id)),
    ];
}
