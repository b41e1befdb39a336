namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;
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
    [FromTemplate] Q7Button loadButton = null!, createNoteButton = null!, switchMyselfNoteButton = null!, switchAllNoteButton = null!;

    /// <summary>For pages that stand in the note, but haven't come.</summary>
    public Observable<Unit> LoadObservable => loadButton.Clicked;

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
        data.PageNum.Subscribe(count => pageNumText.Text = $"{count}").AddTo(this);
        data.PageNumMax.Subscribe(count => pageNumMaxText.Text = $"{count}").AddTo(this);
        var filter = Filter.FilterData;
        data.PageNum.CombineLatest(
            filter.SearchKeyword, filter.SearchItemMaster, filter.ExchangeItemType,
            (count, keyword, item, side) => (count, isSearch: keyword != "" || item != null || side != PeloraNoteExchangeItemType.All))
            .Subscribe(note => ExplainEmptyList(note.count, note.isSearch)).AddTo(this);
    }

    public override List<PeloraNoteOptionType> GetOptionTypes(PeloraNoteData noteData) => noteData.IsMine
        ? [CopyTitle, DeletePage, noteData.Pinned ? UnPin : Pin, noteData.Locked.Value ? UnLock : Lock, Duplicate, EditNote]
        : [CopyTitle, ReportPage, AddConcealmentWordFromTitle];

    /// <summary>A note without a page invites to write one. With pages, only a search finds none.</summary>
    void ExplainEmptyList(int count, bool isSearch)
    {
        var (text, hint) = (count, isSearch) switch
        {
            (0, _) => ("まだなにも書いていません", "さいしょのノートを書いてみましょう"),
            (_, true) => ("ノートが見つかりません", "ことばやアイテムをかえて、さがしてみましょう"),
            _ => ("ノートがまだ表示されていません", "書いたノートは、ちゃんと残っています"),
        };
        emptyText.Text = text;
        emptyHint.Text = hint;
        loadButton.Node.Active = count > 0 && !isSearch;
    }
}
