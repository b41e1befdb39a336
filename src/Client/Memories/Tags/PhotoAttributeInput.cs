/*
 * Edits one PhotoAttribute in place, either as a photo's comment and tag or as the tag and item of
 * a search. The owner calls SetupComment or SetupSearch once, as both go through Setup, which
 * keeps the attribute and adds subscriptions. Choices are written to the attribute's Tag and Item,
 * and the subscriptions on these redraw the view, so a tapped chip and an outside call to
 * SelectTag take the same path. Confirming, closing and searching are only reported as
 * observables; the owner carries them out and hands search results back through ChangeSearchMode.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;

/// <summary>Edits a photo's comment and tag, or the tag and item of a search. It changes the attribute that it is given.</summary>
[Screen(SubLayerType.MemoriesAttributeInput, LayerType.Middle, LayerStyle.Page)]
public sealed class PhotoAttributeInput : AbstractSubLayer
{
    const string SaveTitle = "コメント・テーマタグを編集", SaveText = "保存する", SearchTitle = "フォトをさがす", SearchText = "さがす";

    [FromTemplate] Q7Button runButton = null!;
    [FromTemplate] Label titleLabel = null!, runLabel = null!;
    [FromTemplate] Node searchItemRoot = null!, emptyItem = null!;
    [FromTemplate] ItemCell searchItem = null!;
    [FromTemplate] Label searchItemName = null!;
    [FromTemplate] Q7Button itemSelectButton = null!, itemRemoveButton = null!;
    [FromTemplate] Node inputCommentHeader = null!;
    [FromTemplate] NativeInputField inputComment = null!;
    [FromTemplate] Label characterCount = null!, commentPlaceholder = null!;
    [FromTemplate] Node noselectTagLabel = null!;
    [FromTemplate] PhotoTagItem selectTagItem = null!;
    [FromTemplate] Q7Button unselectTagButton = null!, officialMoreButton = null!;
    [FromTemplate] Q7InputField searchTagInputFiled = null!;
    [FromTemplate] PhotoTagListInfo searchTagList = null!, officialTagList = null!, userTagList = null!;

    readonly Signal<Unit> closeRequested = new();

    PhotoAttribute attribute = null!;
    int searchTagLessCount;
    string searchValidateText = "";

    public Observable<Unit> ConfirmObservable => runButton.Clicked;
    public Observable<Unit> CloseRequestObservable => closeRequested;
    public Observable<Unit> SelectItemObservable => itemSelectButton.Clicked;
    public Observable<string> SearchTagObservable => searchTagInputFiled.Ended.Where(key => key != "");
    public Observable<Unit> OpenMoreOfficialTabObservable => officialMoreButton.Clicked;

    public void SetupComment(PhotoAttribute edited, int maxCharacterCount, TagList? pickupTags)
    {
        Setup(edited, SaveTitle, SaveText, pickupTags);
        searchItemRoot.Active = false;
        commentPlaceholder.Text = $"{maxCharacterCount}文字まで";
        inputComment.characterLimit = maxCharacterCount;
        inputComment.text = edited.Comment;
        // Prepend sends the text just set through ChangeComment at once, so the count and the
        // button are right before the player types.
        inputComment.onValueChanged.Prepend(inputComment.text).Subscribe(text => ChangeComment(text, maxCharacterCount)).AddTo(this);
    }

    public void SetupSearch(PhotoAttribute edited, TagList? pickupTags, int lessCount)
    {
        Setup(edited, SearchTitle, SearchText, pickupTags);
        searchTagLessCount = lessCount;
        inputCommentHeader.Active = inputComment.Node.Active = false;
        edited.Item.Subscribe(ShowItem).AddTo(this);
        itemRemoveButton.Clicked.Subscribe(_ => edited.Item.Value = null).AddTo(this);
    }

    /// <summary>Shows what a search has found; without that, the tags that are picked up.</summary>
    public void ChangeSearchMode(TagList? found)
    {
        // A null result and an empty one differ: null brings back the pickup lists, while an empty
        // list shows the search list with nothing in it.
        officialTagList.Node.Active = userTagList.Node.Active = found == null;
        searchTagList.Node.Active = found != null;
        searchTagList.UpdateList(found?.List ?? [], searchTagLessCount, SelectTag);
    }

    public void SelectTag(TagInfo tag) => attribute.Tag.Value = tag;

    protected override void OnBack(BackReason reason)
    {
        // Back only raises a request, so the owner can ask before the changes are lost.
        if (IsStill) closeRequested.Raise(Unit.Default);
    }

    void Setup(PhotoAttribute edited, string title, string confirm, TagList? pickupTags)
    {
        // Must precede the subscription to Tag below, since ShowTag reads this field.
        attribute = edited;
        titleLabel.Text = title;
        runLabel.Text = confirm;
        officialTagList.UpdateList(pickupTags?.Of(MemoriesTagType.MemoriesTagOfficial) ?? [], lessCount: 0, SelectTag);
        userTagList.UpdateList(pickupTags?.Of(MemoriesTagType.MemoriesTagUser) ?? [], lessCount: 0, SelectTag);
        ChangeSearchMode(null);

        edited.Tag.Subscribe(ShowTag).AddTo(this);
        unselectTagButton.Clicked.Subscribe(_ => edited.Tag.Value = new()).AddTo(this);
        searchTagInputFiled.Changed.Subscribe(ChangeSearchText).AddTo(this);
        // SearchTagObservable drops an empty key, so ending the input with no text is handled here
        // and returns to the pickup tags.
        searchTagInputFiled.Ended.Where(key => key == "").Subscribe(_ => ChangeSearchMode(null)).AddTo(this);
    }

    void ShowTag(TagInfo tag)
    {
        selectTagItem.UpdateTag(tag);
        unselectTagButton.Node.Active = attribute.HasTag;
        noselectTagLabel.Active = !attribute.HasTag;
    }

    void ShowItem(ClientItemMst? item)
    {
        emptyItem.Active = item == null;
        searchItem.Node.Active = itemRemoveButton.Node.Active = item != null;
        searchItemName.Text = item?.Name ?? "";
        if (item != null) searchItem.Setup(item.Id, item.Category, item.Rarity, item.Attributes);
    }

    void ChangeComment(string text, int limit)
    {
        attribute.Comment = text;
        // Spaces at the ends don't count towards the range of 1 to limit, but Comment keeps them.
        // Three spaces trim to length 0, so the button is off.
        runButton.Interactable = text.Trim().Length is > 0 and var length && length <= limit;

        characterCount.Text = InputDataSet.FormatCount(inputComment.textLengthOnDisplay, limit);
    }

    /// <summary>A tag is one word.</summary>
    void ChangeSearchText(string text)
    {
        // A space, a full-width space or an emoji puts back the last text that passed. After
        // "sea", typing "sea " gives "sea" again.
        if (text.AsSpan().ContainsAny(' ', '\u3000') || TextValidator.ContainsEmoji(text)) searchTagInputFiled.Text = searchValidateText;
        else searchValidateText = text;
    }
}
