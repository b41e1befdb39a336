/*
 * Shows an order, a tree filter and a keyword for the player to change, and hands them back only
 * when asked. Setup fills the sheet and hides what the list can't use, with null or an empty tag
 * list marking what is missing. Applied then signals the press of the button, and the Get methods
 * read the toggles and the text as they stand at that moment. The rows of fixed orders and of tags
 * are kept in one list, so that both are set and searched alike.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>Chooses a list's order and filter. It shows the sections that it is given.</summary>
[Screen(SubLayerType.FriendSortingLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class FriendSortingLayer : ItemSheetLayer
{
    const float TreeFriendFilterHeight = 460;

    [FromTemplate] Q7Button applyButton = null!;
    [FromTemplate] Q7Button resetButton = null!;
    [FromTemplate] Label title = null!;
    [FromTemplate] Node saveRow = null!;
    [FromTemplate] Q7Toggle saveFilterToggle = null!;
    [FromTemplate] Node sortContent = null!;
    [FromTemplate] FriendListOrderItem[] orderItems = [];
    [FromTemplate] Node tagOrderParent = null!;
    [FromTemplate] FriendListTagOrderItem tagOrderTemplate = null!;
    [FromTemplate] FriendListFilterSelector filterSelector = null!;
    [FromTemplate] SortingNameFilter nameFilter = null!;

    /// <summary>
    /// Empty until Setup has run, so GetOrderParam gives null before that.
    /// </summary>
    List<IFriendOrderItem> orderItemList = [];

    public Observable<Unit> Applied => applyButton.Clicked;

    /// <param name="order">Null for a list that can't be sorted.</param>
    /// <param name="tags">Those whose friends can be put first.</param>
    /// <param name="filter">Null for a list that can't be filtered by trees.</param>
    /// <param name="keyword">Null for a list that can't be narrowed by one.</param>
    public void Setup(
        FriendOrderParam? order, IReadOnlyList<(FriendTagID Tag, string Name)> tags, FriendFilterParam? filter, string? keyword,
        bool isFilterSaved, IFriendOrderTypeFinder finder)
    {
        // With no order the title names filtering alone; with an order but neither filter nor
        // keyword, sorting alone; with an order and either of them, both.
        title.Text = order == null ? "しぼりこみ" : filter == null && keyword == null ? "ならびかえ" : "ならびかえ・しぼりこみ";
        sortContent.Active = order != null;
        tagOrderParent.Active = tags.Count > 0;
        var tagRows = tagOrderTemplate.Repeat(tags);
        foreach (var (row, (tag, name)) in tagRows) row.Setup(finder.FindFriendOrderTypeBy(tag), tag, name);
        // Fixed orders come first, then the tag rows. GetOrderParam takes the first row that is
        // on.
        orderItemList = [.. orderItems, .. tagRows.Select(row => row.Widget)];
        // Each row is offered the order, and only the one of that type switches on. This needs the
        // finder's types, which the tag rows got just above.
        if (order != null) orderItemList.ForEach(item => item.SetToggles(order.Type, order.Reverse));

        filterSelector.Node.Active = saveRow.Active = resetButton.Node.Active = filter != null;
        // The reset button is hidden without a filter, so the apply button shifts by half the
        // width left over: a button 200 wide on a sheet 600 wide gets an X of (200 - 600) / 2 =
        // -200.
        if (filter == null) applyButton.Box.Shift = applyButton.Box.Shift with { X = (applyButton.Box.Rect.Width - Box.Rect.Width) / 2 };
        filterSelector.UpdateToggles(filter?.Help ?? FriendFilterHelp.NoneFilterHelp);
        // A filter type of 0 is passed for a list without a keyword, and the text falls back to
        // empty.
        nameFilter.Setup(keyword != null ? ItemFilterType.Name : 0, "キーワード", keyword ?? "");
        saveFilterToggle.SetIsOnWithoutNotify(isFilterSaved);
        // With neither order nor keyword the sheet takes a fixed height; otherwise it is fitted to
        // its content, after the sections above have been switched on or off.
        if (order == null && keyword == null) SelfTransform.Grow = SelfTransform.Grow with { Y = TreeFriendFilterHeight };
        else FitHeight();
    }

    /// <summary>Null while no row is chosen.</summary>
    public FriendOrderParam? GetOrderParam() => orderItemList.Find(item => item.IsToggled)?.OrderParam;

    /// <summary>
    /// Builds a new value from the controls on each call, even if Setup hid them.
    /// </summary>
    public FriendFilterParam GetFilterParam() =>
        new() { Help = filterSelector.GetFriendFilterHelp(), CoordeTreeFilterText = nameFilter.Text };

    public bool GetIsSaveFilter() => saveFilterToggle.On;

    protected override void OnCreate()
    {
        resetButton.Clicked.Subscribe(_ => ResetToggles()).AddTo(this);
    }

    /// <summary>
    /// Clears the filter, the keyword and the save toggle, but leaves the chosen order. Nothing is
    /// applied by this: the player still has to press the apply button.
    /// </summary>
    void ResetToggles()
    {
        filterSelector.UpdateToggles(FriendFilterHelp.NoneFilterHelp);
        nameFilter.Reset();
        saveFilterToggle.SetIsOnWithoutNotify(false);
    }
}
