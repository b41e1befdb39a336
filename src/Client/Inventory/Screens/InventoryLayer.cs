/*
 * Fits one screen to the many modes of the inventory model. SetMode derives from mode, owner and
 * main category which tabs, buttons and title are shown, then hands over to UpdateSelection for
 * the header and the buttons that depend on the picked items. Both read the model once, so they
 * have to be called again when it changes; only what Setup binds follows by itself. Taps leave as
 * observables, and the layer doesn't change the model.
 */
namespace Varnel.Ostrel.Inventory;

using Main = Varnel.Ostrel.Inventory.MainCategory;

/// <summary>The player's items, or another player's wishes and doubles, to browse or to pick from.</summary>
[Screen(SubLayerType.InventoryLayer, LayerType.Middle, LayerStyle.Page, Overlap = true)]
public sealed class InventoryLayer : AbstractInventoryLayer
{
    const string GiftTitle = "ギフトに追加するアイテムを選んでください";
    const string GiftMarkNote = "ギフトできるアイテムには「ギフト可」と表示しています";
    const string ShowTitle = "表示するアイテムを選択してください";

    /// <summary>Covers the background of another player's inventory.</summary>
    [FromTemplate] Node othersBackground = null!;
    [FromTemplate] Label title = null!;
    /// <summary>
    /// Used as the header's note on the player's own tab of doubles, when the mode has no text of
    /// its own.
    /// </summary>
    [FromTemplate] string doublesNote = "";
    [FromTemplate] Label noItemHint = null!;
    [FromTemplate] Q7Button openCloakModeButton = null!;
    [FromTemplate] Label cloakButtonText = null!;
    [FromTemplate] Node cloakInModeImg = null!;
    [FromTemplate] Node cloakOutModeImg = null!;
    [FromTemplate] Q7Button recycleOkButton = null!;
    [FromTemplate] Node recycleOkBadge = null!;
    [FromTemplate] Label recycleCountTxt = null!;
    [FromTemplate] Label recycleZorido = null!;
    [FromTemplate] Q7Button registButton = null!;
    [FromTemplate] InventoryApplyButton normalButton = null!;

    public Observable<Unit> CloakClicked => openCloakModeButton.Clicked;
    public Observable<Unit> RecycleClicked => recycleOkButton.Clicked;
    public Observable<Unit> RegisterClicked => registButton.Clicked;
    public Observable<Unit> ApplyClicked => normalButton.Clicked;

    protected override bool MutesAvatars => true;

    /// <summary>Follows the model's recycle totals and the player's counts.</summary>
    public void Setup(InventoryModel model, IUserModel user)
    {
        model.RecycleZorido.Select(amount => $"{amount}").SubscribeToText(recycleZorido).AddTo(this);
        model.RecycleItemCount.Subscribe(UpdateButtonBadge).AddTo(this);
        // The counts belong to the player, so they would be wrong on another player's tabs.
        if (model.IsMyInventory) MainCategory!.ShowCounts(user);
        else MainCategory!.DropPadding();
    }

    public override void SetMode(InventoryModel model)
    {
        var mode = model.Mode;
        othersBackground.Active = !model.IsMyInventory;
        // Another owner comes before the mode, so even a recycle title would give way to the
        // nickname.
        title.Text = !model.IsMyInventory ? $"{model.Profile?.UserInfo.Nickname}さんのリスト" : mode == Mode.RECYCLE ? "リサイクル" : "もちもの";

        // These two modes show a fixed kind of item, so there is nothing to switch or filter.
        var hasTabs = mode is not (Mode.ONLY_FRUIT or Mode.FLEA_MARKETSELECT);
        InventoryFooter.Node.Active = hasTabs;
        FilterButton.Active = hasTabs;
        if (!hasTabs) noItemHint.Text = "";
        // The "and" binds tighter than the "or": NONE and NORMAL show these tabs for any owner,
        // MULTI_SELECT only for the player's own items. Picking from another player's wishes or
        // doubles thus stays on the given list.
        MainCategory!.Node.Active = mode is Mode.NONE or Mode.NORMAL || mode == Mode.MULTI_SELECT && model.IsMyInventory;

        // The button offers the way out of the current tab: in the cloak it takes items out,
        // elsewhere it puts them in.
        var inCloak = model.CurrentMainCategory == Main.CLOAK;
        openCloakModeButton.Node.Active = mode == Mode.NORMAL && model.IsMyInventory;
        cloakButtonText.Text = inCloak ? "<b>もちものに\n戻す</b>" : "<b>クロークに\n入れる</b>";
        cloakInModeImg.Active = !inCloak;
        cloakOutModeImg.Active = inCloak;

        recycleOkButton.Node.Active = mode == Mode.RECYCLE;
        registButton.Node.Active = mode == Mode.SELECT_DESIRE;
        // Depends on the kind of selection and not on a single mode, unlike the two buttons above.
        normalButton.Node.Active = model.IsContinuousSelect;
        UpdateSelection(model);
    }

    /// <summary>Brings the header and the buttons in line with what is picked.</summary>
    public void UpdateSelection(InventoryModel model)
    {
        var selection = model.Selection;
        // HeaderOf tries its cases from the top, and those of a mode come first. The texts for the
        // cloak and the doubles are therefore reached only in modes without a case, such as
        // NORMAL. Two empty texts hide the header.
        var (heading, note) = HeaderOf(model);
        // Set on each change of the selection, because the note of SELECT_DESIRE contains the
        // number picked.
        UpdateHeaderTitleText(heading, note);
        // Desired items are compared without their order, whereas the continuous selection below
        // includes it.
        registButton.Interactable = selection.IsChangedSelection(isCompareOrder: false);
        normalButton.UpdateApplyButton(
            selection.IsChangedSelection(isCompareOrder: true), selection.GetSelectItemCount(), selection.MaxSelectItemCount);
    }

    void UpdateButtonBadge(int count)
    {
        // With nothing picked the badge disappears and the button is dead, so an empty recycle
        // list can't be opened from here.
        recycleOkBadge.Active = count > 0;
        recycleCountTxt.Text = $"{count}";
        recycleOkButton.Interactable = count > 0;
    }

    (string Title, string Note) HeaderOf(InventoryModel model) => (model.Mode, model.IsMyInventory, model.CurrentMainCategory) switch
    {
        (Mode.PRESENT, true, _) => (GiftTitle, "2個以上など、ギフトできるアイテムのみ表示しています"),
        (Mode.PRESENT, false, _) => (GiftTitle, GiftMarkNote),
        (Mode.RECYCLE, _, _) => ("リサイクルするアイテムを選んでください", "2個以上など、リサイクルできるアイテムのみ表示しています"),
        (Mode.MULTI_SELECT, true, _) => (ShowTitle, ""),
        (Mode.MULTI_SELECT, false, Main.WISH) => ("相手の欲しいものから選んでください", GiftMarkNote),
        (Mode.MULTI_SELECT, false, _) => ("相手のダブりから選んでください", ""),
        (Mode.ONLY_FRUIT, _, _) => ("カレールーと交換する木の実を選んでください", "バッジ作成済みの木の実を表示しています"),
        (Mode.FLEA_MARKET, _, _) => ("出品するアイテムを選んでください", "出品できるアイテムのみ表示しています"),
        (Mode.FLEA_MARKETSELECT, _, _) => (ShowTitle, "ビヴァルズマルシェに出品中のアイテムを表示しています"),
        (Mode.SELECT_DESIRE, _, _) => ("特に欲しいものに登録するアイテムを選んでください", DesireCountOf(model)),
        (_, _, Main.CLOAK) => ("", "クロークに入れたアイテムは\n着せ替え・模様替えで表示されなくなります"),
        (_, true, Main.DOUBLE) => ("", doublesNote),
        _ => ("", ""),
    };

    /// <summary>
    /// The number picked stands 4 larger than the rest: a note of size 20 shows it at 24. The
    /// invariant culture keeps a point in a fractional size, where some languages would write a
    /// comma.
    /// </summary>
    string DesireCountOf(InventoryModel model) => FormattableString.Invariant(
        $"<size={HeaderTitleDesc.Size + 4}>{model.Selection.GetSelectItemCount()}</size>/{model.MaxDesireItemCount}");
}
