/*
 * Lets the player fill in a search and hands it out through observables, without running it. Setup
 * copies the list's filter into three reactive values, which the inputs change and from which the
 * item cell, side toggles and buttons are redrawn. The caller subscribes, calls Setup once, and
 * answers SelectItemSubject by calling SetItem; it also closes the sheet when a search starts.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Searches pages by a keyword, or by an item and its side. The list's filter changes only when a search is started.</summary>
[Screen(SubLayerType.PeloraNoteSearchFilterLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class PeloraNoteSearchFilterLayer : AbstractSubLayer
{
    [FromTemplate] PeloraNoteInput searchKeywordInput = null!;
    [FromTemplate] List<PresentationToggleItem> sides = [];
    [FromTemplate] PeloraNoteItemCell searchItem = null!;
    [FromTemplate] Label itemName = null!;
    [FromTemplate] Node chosenItem = null!;
    [FromTemplate] Q7Button emptyItem = null!, searchKeywordButton = null!, searchItemButton = null!, resetButton = null!;

    readonly ReactiveProperty<string> keyword = new("");
    readonly ReactiveProperty<PeloraNoteExchangeItemType> side = new();
    readonly ReactiveProperty<ClientItemMst?> item = new();
    readonly Signal<Unit> changeItem = new();

    /// <summary>Asks for an item, which <see cref="SetItem"/> takes.</summary>
    public Observable<Unit> SelectItemSubject => changeItem.Merge(emptyItem.Clicked);

    public Observable<string> SearchKeywordSubject => searchKeywordButton.Clicked.Select(_ => keyword.Value);

    /// <summary>
    /// A side without an item is a search too, so the item may be null.
    /// </summary>
    public Observable<(ClientItemMst? Item, PeloraNoteExchangeItemType Side)> SearchItemSubject =>
        searchItemButton.Clicked.Select(_ => (item.Value, side.Value));

    public void Setup(PeloraNoteFilterData filter)
    {
        // Filled before anything is bound, so the first drawing shows the list's present filter
        // and not blank fields.
        Fill(filter.SearchKeyword.Value, filter.SearchItemMaster.Value, filter.ExchangeItemType.Value);
        searchKeywordInput.Bind(keyword);
        item.Subscribe(ShowItem).AddTo(this);
        foreach (var choice in sides)
        {
            side.Subscribe(chosen => choice.ActiveImage.Active = choice.Type == chosen).AddTo(this);
            choice.Button.Clicked.Subscribe(_ => side.Value = choice.Type).AddTo(this);
        }
        // The side stays chosen, so a search by side alone is still on offer.
        searchItem.SelectDeleteSubject.Subscribe(_ => item.Value = null).AddTo(this);
        // Leaves both buttons on, and the list untouched until one is pressed.
        resetButton.Clicked.Subscribe(_ => Fill("", null, PeloraNoteExchangeItemType.All)).AddTo(this);
        // Fires at once as well, since each of the three already has a value, and so sets the
        // buttons for the first time.
        Observable.CombineLatest(keyword, item, side, (_, _, _) => Unit.Default).Subscribe(_ => UpdateButtons()).AddTo(this);
    }

    public void SetItem(ClientItemMst picked) => item.Value = picked;

    void Fill(string text, ClientItemMst? master, PeloraNoteExchangeItemType type)
    {
        keyword.Value = text;
        item.Value = master;
        side.Value = type;
    }

    void ShowItem(ClientItemMst? master)
    {
        emptyItem.Node.Active = master == null;
        chosenItem.Active = master != null;
        if (master == null) return;

        searchItem.Setup(master, _ => changeItem.Raise(Unit.Default));
        searchItem.SetActiveItemExchangeFrame(PeloraNoteExchangeItemType.All);
        itemName.Text = master.Name;
    }

    /// <summary>With nothing entered, either button clears the search.</summary>
    void UpdateButtons()
    {
        var hasItem = item.Value != null || side.Value != PeloraNoteExchangeItemType.All;
        var hasKeyword = keyword.Value != "";
        // With only an item, the keyword button is off; with only a keyword, the item button is
        // off. With both filled in, both are on, and the one pressed decides which half is
        // searched for.
        searchItemButton.Interactable = hasItem || !hasKeyword;
        searchKeywordButton.Interactable = hasKeyword || !hasItem;
    }

    sealed class PresentationToggleItem
    {
        [FromTemplate] public PeloraNoteExchangeItemType Type { get; init; }
        [FromTemplate] public Q7Button Button { get; init; } = null!;
        [FromTemplate] public Node ActiveImage { get; init; } = null!;
    }
}
