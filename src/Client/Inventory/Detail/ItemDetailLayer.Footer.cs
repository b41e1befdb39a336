/*
 * Shows the footer buttons that a set of flags asks for and turns their taps into signals.
 * WireFooter connects the buttons when the popup opens, while SetupFooter can be called again for
 * each new state. Back and no just close; apply, yes and recycle go through Select, which raises a
 * signal and then closes if SetupFooter has asked for it.
 */
namespace Varnel.Ostrel.Inventory;

partial class ItemDetailLayer
{
    [FromTemplate] Q7Button backButton = null!;
    [FromTemplate] Q7Button okButton = null!;
    [FromTemplate] Q7Button cancelButton = null!;
    [FromTemplate] Q7Button continuousSelectButton = null!;
    [FromTemplate] Q7Button deselectButton = null!;
    [FromTemplate] Q7Button recycleButton = null!;
    [FromTemplate] Q7Button yesButton = null!;
    [FromTemplate] Q7Button noButton = null!;
    [FromTemplate] Q7Button tryOnButton = null!;
    [FromTemplate] Node itemUsingObj = null!;

    readonly Signal<Unit> ok = new(), recycle = new();
    /// <summary>
    /// Cancel, try on, continuous select and deselect don't go by this; closing after them is up to
    /// their listeners.
    /// </summary>
    bool closesOnSelect;

    /// <summary>Taps on whichever button is the footer's main one.</summary>
    public Observable<Unit> OkObservable => ok;
    public Observable<Unit> RecycleObservable => recycle;
    public Observable<Unit> CancelObservable => cancelButton.Clicked;
    public Observable<Unit> TryOnObservable => tryOnButton.Clicked;

    /// <param name="isCloseOnSelect">The yes, apply and recycle buttons also close the popup.</param>
    public void SetupFooter(
        DetailFooter footerType, bool isCloseOnSelect, params ReadOnlySpan<(DetailFooter Button, string Text)> buttonLabels)
    {
        closesOnSelect = isCloseOnSelect;
        // Select stands for two bits and HasFlag wants both. With OK alone neither button appears,
        // and back stays.
        yesButton.Node.Active = noButton.Node.Active = footerType.HasFlag(DetailFooter.Select);
        backButton.Node.Active = !footerType.HasFlag(DetailFooter.Select);
        okButton.Node.Active = footerType.HasFlag(DetailFooter.Apply);
        cancelButton.Node.Active = footerType.HasFlag(DetailFooter.Cancel);
        recycleButton.Node.Active = footerType.HasFlag(DetailFooter.Recycle);
        tryOnButton.Node.Active = footerType.HasFlag(DetailFooter.TryOn);
        continuousSelectButton.Node.Active = footerType.HasFlag(DetailFooter.ContinuousSelect);
        deselectButton.Node.Active = footerType.HasFlag(DetailFooter.Deselect);
        itemUsingObj.Active = footerType.HasFlag(DetailFooter.ItemUsing);
        // These flags affect tapping, not visibility: ApplyDisable without Apply or
        // ContinuousSelect shows no button.
        okButton.Interactable = continuousSelectButton.Interactable = !footerType.HasFlag(DetailFooter.ApplyDisable);
        cancelButton.Interactable = !footerType.HasFlag(DetailFooter.CancelDisable);

        // The picture is set on each call, so that a negative look doesn't outlast the setup that
        // wanted it.
        var lookAlike = footerType.HasFlag(DetailFooter.ApplyNegative) ? noButton : yesButton;
        okButton.Node.Get<Image>()!.Sprite = lookAlike.Node.Get<Image>()!.Sprite;
        // A button without a new label keeps its last one, so callers name each label that differs
        // from the last setup.
        foreach (var (button, text) in buttonLabels) LabelledButton(button)?.Node.Find("text")!.Get<Label>()!.Text = text;
    }

    /// <summary>
    /// Matches single flags, so a label given for Select as a whole is dropped; OK and NG need one
    /// each.
    /// </summary>
    Q7Button? LabelledButton(DetailFooter button) => button switch
    {
        DetailFooter.Apply => okButton,
        DetailFooter.OK => yesButton,
        DetailFooter.NG => noButton,
        DetailFooter.Cancel => cancelButton,
        _ => null,
    };

    void WireFooter()
    {
        backButton.Clicked.Merge(noButton.Clicked).Subscribe(_ => Close()).AddTo(this);
        okButton.Clicked.Merge(yesButton.Clicked).Subscribe(_ => Select(ok)).AddTo(this);
        recycleButton.Clicked.Subscribe(_ => Select(recycle)).AddTo(this);
        // Raises the signal without Select, so the popup stays open for the next choice even when
        // closesOnSelect is set.
        continuousSelectButton.Clicked.Merge(deselectButton.Clicked).Subscribe(ok.Raise).AddTo(this);
    }

    void Select(Signal<Unit> choice)
    {
        // A listener may set the footer up anew.
        var closes = closesOnSelect;
        // Raised before closing, so listeners run while the popup is still open.
        choice.Raise(Unit.Default);
        if (closes) Close();
    }
}
