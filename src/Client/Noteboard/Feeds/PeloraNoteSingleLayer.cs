namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto.PeloraNote;
using static PeloraNoteOptionType;

/// <summary>One player's note: all of their pages that the reader may see, the pinned ones first.</summary>
[Screen(SubLayerType.PeloraNoteSingleLayer, LayerType.Middle, LayerStyle.Page)]
public sealed class PeloraNoteSingleLayer : AbstractPeloraNotePagesLayer
{
    [FromTemplate] PlayerPlate owner = null!;
    [FromTemplate] Node pageCounter = null!;
    [FromTemplate] Label pageNumText = null!, pageNumMaxText = null!;

    /// <summary>What the list says without a page.</summary>
    [FromTemplate] Label emptyText = null!, emptyHint = null!;
    [FromTemplate] Q7Button createNoteButton = null!, switchMyselfNoteButton = null!, switchAllNoteButton = null!;

    public Observable<Unit> CreateNoteObservable => createNoteButton.Clicked;

    /// <summary>From the player's own note to everyone's.</summary>
    public Observable<Unit> SwitchMyselfNoteObservable => switchMyselfNoteButton.Clicked;

    /// <summary>From another's note to the exchanges with them, whose code it carries.</summary>
    public Observable<string> SwitchIntersectionNoteSubject => switchAllNoteButton.Clicked.Select(_ => Filter.FilterData.MyCode);

    protected override bool MutesAvatars => true;

    public void Setup(NoteReply note, bool isMine, PeloraNoteFilterData filter)
    {
        owner.Show(note.Nickname, note.Avorin1?.ThumbUrl ?? "", note.Avorin2?.ThumbUrl ?? "", note.BadgeItemId, filter.MyCode);
        pageCounter.Active = false;
        PageList.SetOffsetPadding(top: 0, bottom: 206);
        FilterBar.Setup(filter, useTop: true, useBottom: false);
        createNoteButton.Node.Active = switchMyselfNoteButton.Node.Active = isMine;
        switchAllNoteButton.Node.Active = !isMine;
    }

    public void SetMyNoteDataList(MyNoteListData data)
    {
        pageCounter.Active = true;
        data.PageNum.Subscribe(ShowPageNum).AddTo(this);
        data.PageNumMax.Subscribe(count => pageNumMaxText.Text = $"{count}").AddTo(this);
    }

    public override List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData) => noteData.IsMine
        ? [CopyTitle, DeletePage, noteData.Pinned ? UnPin : Pin, noteData.Locked.Value ? UnLock : Lock, Duplicate, EditNote]
        : [CopyTitle, ReportPage, AddConcealmentWordFromTitle];

    /// <summary>A note without a page invites to write one; otherwise an empty list means that a search has found nothing.</summary>
    void ShowPageNum(int count)
    {
        pageNumText.Text = $"{count}";
        emptyText.Text = count == 0 ? "まだなにも書いていません" : "ノートが見つかりません";
        emptyHint.Text = count == 0 ? "さいしょのノートを書いてみましょう" : "ことばやアイテムをかえて、さがしてみましょう";
    }
}
