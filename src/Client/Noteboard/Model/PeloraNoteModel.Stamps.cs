/*
 * Gives and withdraws the player's stamps and lists who gave them. ReactAsync is the way in for
 * both: a new stamp is shown after the server's reply, while a withdrawal changes the entry first
 * and is undone on failure. The entry's own type and total are kept in step with AllReactionTypes,
 * which holds the stamps shown.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Reactions;

// Giving and withdrawing stamps, and who has given them. An entry is the page itself or one of its comments.
partial class PeloraNoteModel
{
    /// <summary>A stamp shows once the server has it. <see cref="ReactionType.NoneReaction"/> withdraws the player's own.</summary>
    public async Task ReactAsync(IPeloraNoteLayer noteLayer, PeloraNoteData page, PeloraNoteData entry, ReactionType type)
    {
        if (type == ReactionType.NoneReaction)
        {
            await CancelReactAsync(noteLayer, page, entry);
            return;
        }

        var isPage = entry.DataType == PeloraNoteDataType.Note;
        // A comment is addressed by its page, its own id and its writer's code; for a page its id
        // is enough.
        var reply = await TryCallOnPageAsync(to => isPage
            ? Notes(to).ReactPageAsync(new() { PageId = page.Id, Reaction = type })
            : Notes(to).ReactCommentAsync(new() { PageId = page.Id, CommentId = entry.Id, CommentMycode = entry.MyCode, Reaction = type }),
            noteLayer);
        // Nothing has been changed on the entry yet, so a failure needs no undoing.
        if (reply == null) return;

        ShowMyReaction(entry, type);
        // Only a page's total is counted here, such as from 4 to 5; a comment's ReactionNum stays
        // as loaded.
        if (isPage) entry.ReactionNum.Value++;
    }

    /// <summary>Null if the call has failed.</summary>
    public async Task<(List<PeloraNoteReactionUserData> Users, int NextOffset)?> LoadReactionsAsync(
        PeloraNoteData page, PeloraNoteData entry, ReactionType type, int offset)
    {
        // This only reads, so it may be repeated, and a failure doesn't close the screen.
        var reply = await network.TryCallAsync(
            to => entry.DataType == PeloraNoteDataType.Note
                ? Notes(to).GetPageReactionsAsync(new() { PageId = page.Id, Reaction = type, ListParam = Slice(offset) })
                : Notes(to).GetCommentReactionsAsync(new()
                {
                    PageId = page.Id,
                    CommentId = entry.Id,
                    CommentMycode = entry.MyCode,
                    Reaction = type,
                    ListParam = Slice(offset),
                }),
            repeatable: true);
        return reply == null ? null : ([.. reply.ReactionUserInfos.Select(user => new PeloraNoteReactionUserData(user))], reply.NextOffset);
    }

    /// <summary>The stamp goes at once, and comes back if the call fails.</summary>
    async Task CancelReactAsync(IPeloraNoteLayer noteLayer, PeloraNoteData page, PeloraNoteData entry)
    {
        // Remember the stamp before it is cleared: both its removal from the list and its return
        // after a failure need it.
        var type = entry.MyReactionType.Value;
        entry.AllReactionTypes.RemoveTempraryMyReaction(type);
        entry.MyReactionType.Value = ReactionType.NoneReaction;

        var isPage = entry.DataType == PeloraNoteDataType.Note;
        var reply = await TryCallOnPageAsync(to => isPage
            ? Notes(to).CancelReactPageAsync(new() { PageId = page.Id })
            : Notes(to).CancelReactCommentAsync(new() { PageId = page.Id, CommentId = entry.Id, CommentMycode = entry.MyCode }), noteLayer);
        // The total is lowered only after success, so a failure has to restore just the stamp
        // itself.
        if (reply == null) ShowMyReaction(entry, type);
        else if (isPage) entry.ReactionNum.Value--;
    }

    /// <summary>
    /// Sets the list of stamps before the player's own type, so that whoever follows MyReactionType
    /// finds the list already changed.
    /// </summary>
    static void ShowMyReaction(PeloraNoteData entry, ReactionType type)
    {
        entry.AllReactionTypes.AddTempraryMyReaction(type);
        entry.MyReactionType.Value = type;
    }
}
