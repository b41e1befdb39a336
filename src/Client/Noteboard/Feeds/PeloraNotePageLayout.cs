/*
 * Draws one page as a row of a page list and reports taps to the list's signals. ListenToTaps
 * wires the buttons; Bind fills the row for its index and subscribes to the entry's observable
 * values, so a new count, lock or clip shows without a reload. What appears depends on the entry
 * and on the list's Option together.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

/// <summary>A page in a list: who wrote it, its title, its first items and its counters.</summary>
public sealed class PeloraNotePageLayout : AbstractPeloraNoteRow
{
    [FromTemplate] Q7Button pageButton = null!, profileButton = null!, optionButton = null!, copyButton = null!, itemMoreButton = null!;
    [FromTemplate] PlayerPlate writer = null!;
    [FromTemplate] Label subjectText = null!, descriptionText = null!, itemMoreText = null!;
    [FromTemplate] PeloraNoteItemGrid itemContainer = null!;
    [FromTemplate] PeloraNotePageFacts facts = null!;
    [FromTemplate] Node comment = null!, reaction = null!;
    [FromTemplate] Label commentNumText = null!, reactionNumText = null!;
    [FromTemplate] Node pinHeaderObj = null!, pinFooterObj = null!, pinGround = null!, lineDot = null!;
    [FromTemplate] Node clipIcon = null!, noticeBadge = null!;

    /// <summary>The line above the title, which takes room only while one of its marks shows.</summary>
    [FromTemplate] Node marks = null!;
    [FromTemplate] Node badge = null!, lockIcon = null!, editedText = null!, myNoteObj = null!, otherNoteObj = null!;

    PeloraNoteListOption Option => List.Option;

    protected override void ListenToTaps()
    {
        // The button's node must carry an Image. Switching off its hits keeps the page from being
        // selected, while the row's other buttons stay wired.
        pageButton.Node.Get<Image>()!.Hits = !Option.IgnoreSelectPage;
        Report(pageButton, List.SelectPageSubject);
        Report(optionButton, List.SelectOptionSubject);
        // The copy signal exists only on the page list, so the cast fails if this row is placed in
        // another kind of list.
        Report(copyButton, ((PeloraNotePageListLayout)List).SelectCopySubject);
        // Entry is read at the tap, not here, so the code reported is that of the entry the row
        // holds by then.
        profileButton.Clicked.Subscribe(_ => List.SelectProfileSubject.Raise(Entry.MyCode)).AddTo(this);
        itemMoreButton.Clicked.Subscribe(_ => ShowItems(isExpanded: true)).AddTo(this);
    }

    protected override void Bind(int index)
    {
        var isPinned = Option.IsShowPin && Entry.Pinned;
        // The pinned pages form one block from row 0 to PinTailIndex. With a tail of 2, row 0 gets
        // the header, rows 0 to 2 the ground, and row 2 the footer in place of lineDot. With a
        // tail of 0, header and footer share the one row.
        pinHeaderObj.Active = isPinned && index == 0;
        pinGround.Active = isPinned && index <= Option.PinTailIndex;
        pinFooterObj.Active = isPinned && index == Option.PinTailIndex;
        lineDot.Active = !pinFooterObj.Active;

        writer.Node.Active = Option.IsShowProfile;
        if (Option.IsShowProfile) writer.ShowWriter(Entry);
        // Marks pages written since the friends' feed was last opened; other ranges never show the
        // badge.
        noticeBadge.Active = Option.FilterType == PeloraNoteFilterType.Friend && Entry.CreateTime > Option.LastOpenFriendNoteListTime;

        copyButton.Node.Active = Option.IsShowCopyButton;
        optionButton.Node.Active = Option.ShowOtherButtonType switch
        {
            PeloraNoteOptionButtonType.ShowAll => true,
            PeloraNoteOptionButtonType.OtherOnly => !Entry.IsMine,
            _ => false,
        };
        descriptionText.Node.Active = Option.IsShowCommentText;

        Entry.Subject.Subscribe(subject => subjectText.Text = subject).AddTo(Bindings);
        Entry.Description.Subscribe(text => descriptionText.Text = Option.IsShowCommentText ? text : "").AddTo(Bindings);
        // Expansion isn't stored anywhere: when the items change, the row folds up again.
        Entry.ItemInfos.Subscribe(_ => ShowItems(isExpanded: false)).AddTo(Bindings);
        Entry.Watching.Subscribe(isClipped => clipIcon.Active = isClipped && Option.IsShowClip).AddTo(Bindings);
        // Either change redraws all the marks, because whether their line shows depends on them
        // together. Entry.Badge isn't observed here, only read along with them.
        Entry.Locked.Merge(Entry.IsEdited).Subscribe(_ => ShowMarks()).AddTo(Bindings);
        Entry.CommentNum.Subscribe(count => ShowCount(comment, commentNumText, count)).AddTo(Bindings);
        Entry.ReactionNum.Subscribe(count => ShowCount(reaction, reactionNumText, count)).AddTo(Bindings);
        facts.Bind(Entry, Bindings);
    }

    static void ShowCount(Node counter, Label label, int count)
    {
        // A count of zero hides the whole counter, not just its number.
        counter.Active = count > 0;
        label.Text = $"{count}";
    }

    void ShowMarks()
    {
        badge.Active = Entry.Badge;
        lockIcon.Active = Entry.Locked.Value && Option.IsShowLock && Entry.IsMine;
        editedText.Active = Entry.IsEdited.Value;
        myNoteObj.Active = Option.IsShowOwner && Entry.IsMine;
        otherNoteObj.Active = Option.IsShowOwner && !Entry.IsMine;
        // Must stay last, since it reads the states set above. A mark added to this line needs to
        // be set before it.
        marks.Active = marks.Children.Any(mark => mark.Active);
    }

    void ShowItems(bool isExpanded)
    {
        var items = Entry.ItemInfos.Value;
        // With a minimum of 5 and 8 items, five show and the text is +3; expanded, shown is 8 and
        // the button goes. With 3 items, Take returns just those and the button is hidden.
        var shown = isExpanded ? items.Count : PeloraNoteDefine.DisplayItemMin;
        itemContainer.Show(items.Take(shown), Option.IgnoreSelectItem ? null : List.SelectItemSubject.Raise);
        itemMoreButton.Node.Active = items.Count > shown;
        itemMoreText.Text = $"+{items.Count - shown}";
    }
}
