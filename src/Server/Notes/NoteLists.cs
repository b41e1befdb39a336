namespace Varnel.Ostrel.Server.Notes;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>The filtered and sorted lists of pages, as the acting player sees them.</summary>
static class NoteLists
{
    /// <summary>Whether the page belongs into the acting player's feeds.</summary>
    public static bool Shows(Call call, NotePage page) => IsListed(call, page) && !Blocks.Hides(call, page.Writer);

    public static List<NotePage> Feed(Call call, EveryoneNoteRequestParam request)
    {
        var pages = All(call)
            .Where(page => request.CategoryId <= 0 || page.Category == request.CategoryId)
            .Where(page => Matches(page, request.SearchText, request.SearchItemId, request.SearchItemType))
            .Where(page => request.Filter switch
            {
                PeloraNoteFilterType.Friend => Friendships.IsFriend(call, page.Writer),
                PeloraNoteFilterType.Watching => page.ClippedBy.Contains(call.Me),
                _ => page.Range != PeloraNoteRangeType.OnlyMe,
            })
            .Where(page => Shows(call, page));
        return [.. Sorted(call, pages, request.Sort)];
    }

    /// <summary>One player's pages, the pinned ones first.</summary>
    public static List<NotePage> Note(Call call, long writer, NoteRequestParam request) =>
        [.. Search(call, All(call).Where(page => page.Writer == writer), request).OrderByDescending(page => page.Pinned)];

    /// <summary>The pages of either on which the other has commented.</summary>
    public static List<NotePage> SharedWith(Call call, long partner, NoteRequestParam request)
    {
        var shared = All(call).Where(page =>
            page.Writer == call.Me && page.Commenters.Contains(partner) || page.Writer == partner && page.Commenters.Contains(call.Me));
        return [.. Search(call, shared, request)];
    }

    static IReadOnlyList<NotePage> All(Call call)
    {
        NoteSeeds.Plant(call);
        return call.All<NotePage>(0);
    }

    /// <summary>Clients would drop others' pages with a hidden subject, and can't ask for more after an empty slice.</summary>
    static bool IsListed(Call call, NotePage page) =>
        !page.IsChat && Pages.IsOpen(call, page) && (page.Writer == call.Me || !call.Get<HiddenWords>(call.Me).AreIn(page.Subject));

    static IEnumerable<NotePage> Search(Call call, IEnumerable<NotePage> pages, NoteRequestParam request) => Sorted(
        call,
        pages.Where(page => Matches(page, request.SearchText, request.SearchItemId, request.SearchItemType) && IsListed(call, page)),
        request.Sort);

    static bool Matches(NotePage page, string text, string itemId, PeloraNoteExchangeItemType side)
    {
        if (text != "" && !NoteText.Finds(page.Subject, text) && !NoteText.Finds(page.Entry.Text, text)) return false;

        var eitherSide = side == PeloraNoteExchangeItemType.All;
        return itemId == "" && eitherSide
            || page.Entry.Items.Exists(item => (itemId == "" || item.Id == itemId) && (eitherSide || item.Side == side));
    }

    /// <summary>
    /// Pages of the future are from before the clock was set back. They come last, not first. A small correction of the clock moves none.
    /// </summary>
    static IEnumerable<NotePage> Sorted(Call call, IEnumerable<NotePage> pages, PeloraNoteSortType sort)
    {
        return pages
            .OrderByDescending(page =>
                Math.Max(Past(page.Entry.CreatedAt), sort == PeloraNoteSortType.CommentUpdateDesc ? Past(page.CommentedAt) : 0))
            .ThenByDescending(page => page.Id, StringComparer.Ordinal);

        long Past(long time) => time <= call.Now + Time.Day ? time : 0;
    }
}
