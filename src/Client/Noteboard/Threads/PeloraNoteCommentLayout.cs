/*
 * Adds what an ordinary thread shows beyond the common parts: facts and an edited mark for the
 * page, mention and colours for a comment. The base class calls one of the two methods per
 * refresh. Colours are set each time, with or without a mention, so that none is left from the
 * entry shown before.
 */
namespace Varnel.Ostrel.Noteboard;

/// <summary>A row of an ordinary thread. A comment that mentions the reader stands out.</summary>
public sealed class PeloraNoteCommentLayout : AbstractPeloraNoteCommentLayout
{
    [FromTemplate] PeloraNotePageFacts facts = null!;
    [FromTemplate] Node editedText = null!, mentionInfo = null!;
    [FromTemplate] Label mentionText = null!;
    [FromTemplate] Image mentionBg = null!, mentionSign = null!, commentBg = null!;
    [FromTemplate] MentionColors toYou = null!, toOther = null!;

    protected override void RefreshHeader(bool isMasked)
    {
        facts.Bind(Entry, Bindings, isMasked);
        Entry.IsEdited.SubscribeToActive(editedText).AddTo(Bindings);
    }

    protected override void RefreshComment(bool isMasked)
    {
        // A deleted or masked comment counts as one without a mention, so neither the name nor the
        // highlight gives it away.
        var mention = isMasked || Entry.IsDelete ? null : Entry.Mention;
        // No mention also ends up with toOther, which puts the comment's background back to the
        // colour of an unaddressed one.
        var colors = mention is { ToYou: true } ? toYou : toOther;
        mentionInfo.Active = mention != null;
        mentionText.Text = mention?.NickName ?? "";
        mentionText.Color = mentionSign.Color = colors.Text;
        mentionBg.Color = colors.Badge;
        commentBg.Color = colors.Comment;
        base.RefreshComment(isMasked);
    }

    sealed class MentionColors
    {
        [FromTemplate] public Color Text { get; init; }
        [FromTemplate] public Color Badge { get; init; }
        [FromTemplate] public Color Comment { get; init; }
    }
}
