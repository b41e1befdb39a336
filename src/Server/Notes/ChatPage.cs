namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>The game's own page for each announced store. It is made when somebody first asks for it, and ends with the wait.</summary>
static class ChatPage
{
    public static bool IsRunning(Call call, string id) => Opening(call, id) is not null;

    /// <summary>Null unless the id is that of the running wait.</summary>
    public static NotePage? Open(Call call, string id)
    {
        if (Opening(call, id) is not { } opening) return null;

        foreach (var ended in Pages.Of(call, 0).ToList()) Pages.Delete(call, ended);
        var chat = Pages.Board(call).Chat;
        var page = call.Edit<NotePage>(0, id);
        page.Subject = chat.Subject;
        page.Entry = new NoteEntry { CreatedAt = opening.StartTime, Text = chat.Text };
        NoteSeeds.FillChat(call, page);
        return page;
    }

    static PremiumOpenInfoReply? Opening(Call call, string id) =>
        call.Gather(call.Me, new PremiumOpenInfoReply()) is var opening
        && id != "" && opening.PageId == id && opening.StartTime <= call.Now && call.Now <= opening.EndTime
            ? opening
            : null;
}
