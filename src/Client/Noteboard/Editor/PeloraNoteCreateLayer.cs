/*
 * Shows a page draft as a sheet and reports the player's wishes as observables; it neither posts
 * nor stores anything itself. Setup ties the fields to the draft's reactive properties, so typing
 * goes into the draft, and a template or stored draft written there appears on screen.
 * PeloraNoteHandler subscribes to the observables first and then calls Setup. A back request only
 * raises a signal and leaves the closing to the subscriber, while a forced close can't be held up.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>The editor of a page: a view of its draft. Each opening makes a new one, so that no text takes another's place.</summary>
[Screen(SubLayerType.PeloraNoteCreateLayer, LayerType.Middle, LayerStyle.Sheet, Overlap = true)]
public sealed class PeloraNoteCreateLayer : AbstractSubLayer
{
    [FromTemplate] Label titleText = null!, postButtonText = null!;
    [FromTemplate] PeloraNoteInput subjectInput = null!, descriptionInput = null!;
    [FromTemplate] PeloraNoteAttachments attachments = null!;
    [FromTemplate] Q7Button templateButton = null!, categoryButton = null!, rangeButton = null!, commentLimitButton = null!;
    [FromTemplate] Label categoryText = null!, errorCategory = null!, rangeText = null!, commentLimitText = null!;
    [FromTemplate] Node categoryObject = null!, noCategoryObject = null!;
    [FromTemplate] Q7Button postButton = null!;

    readonly Signal<Unit> post = new(), preClose = new(), abandoned = new();

    public PeloraNoteAttachments Attachments => attachments;
    public Observable<Unit> SelectTemplateSubject => templateButton.Clicked;
    public Observable<Unit> SelectCategorySubject => categoryButton.Clicked;
    public Observable<Unit> SelectRangeSubject => rangeButton.Clicked;
    public Observable<Unit> SelectCommentLimitSubject => commentLimitButton.Clicked;

    /// <summary>The draft is complete and is to be posted.</summary>
    public Observable<Unit> PostSubject => post;

    /// <summary>The player wants to leave: by the close button, the back key or the curtain.</summary>
    public Observable<Unit> PreCloseSubject => preClose;

    /// <summary>The scene or the program ends over the editor, and the player can't be asked.</summary>
    public Observable<Unit> AbandonedSubject => abandoned.Merge(Device.Quitting.Where(_ => !IsClosing));

    protected override bool MutesAvatars => true;

    /// <summary>
    /// Call it once for each opening, since each call adds subscriptions that last as long as the
    /// layer.
    /// </summary>
    public void Setup(PeloraNoteDraftData draft)
    {
        subjectInput.Bind(draft.Title);
        descriptionInput.Bind(draft.Comment);
        attachments.Bind(draft);
        // IsValid reads the fields and not the draft, so both are bound before this. A missing
        // category doesn't disable the button; TryPost reports it on the press.
        draft.Title.Merge(draft.Comment).Subscribe(_ => postButton.Interactable = subjectInput.IsValid && descriptionInput.IsValid)
            .AddTo(this);
        draft.Category.Subscribe(ShowCategory).AddTo(this);
        draft.Range.Subscribe(range => rangeText.Text = PeloraNoteDefine.RangeTypeLabel[range]).AddTo(this);
        draft.CommentLimit.Subscribe(limit => commentLimitText.Text = PeloraNoteDefine.CommentLimitTypeLabel[limit]).AddTo(this);
        // Hiding the button doesn't change the draft, whose comment limit is still sent with the
        // page.
        commentLimitButton.Node.Active = PeloraNoteDefine.IsReleasedNewRange;
        postButton.Clicked.Subscribe(_ => TryPost(draft)).AddTo(this);
        if (!draft.IsEditMode) return;

        titleText.Text = "ノートを編集";
        postButtonText.Text = "保存する";
    }

    protected override void OnBack(BackReason reason)
    {
        // The base method isn't called, so the layer stays open until the subscriber closes it. A
        // request that comes while the layer isn't still is dropped.
        if (IsStill) preClose.Raise(Unit.Default);
    }

    protected override Task OnClose(bool force)
    {
        // Raised before the base class closes the layer, while the subscriber that stores the
        // draft is still attached.
        if (force) abandoned.Raise(Unit.Default);
        return base.OnClose(force);
    }

    /// <summary>
    /// Runs for the first value and for each change, and so also removes the error that TryPost has
    /// left.
    /// </summary>
    void ShowCategory(CategoryInfo? category)
    {
        categoryObject.Active = category != null;
        noCategoryObject.Active = category == null;
        categoryText.Text = category?.CategoryName ?? "";
        errorCategory.Text = "";
    }

    void TryPost(PeloraNoteDraftData draft)
    {
        if (!subjectInput.IsValid || !descriptionInput.IsValid) return;

        if (draft.Category.Value != null) post.Raise(Unit.Default);
        else
        {
            // The error stands in place of the "no category" node until ShowCategory runs again.
            noCategoryObject.Active = false;
            errorCategory.Text = "カテゴリを選択してください";
        }
    }
}
