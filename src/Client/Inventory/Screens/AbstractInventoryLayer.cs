namespace Varnel.Ostrel.Inventory;

/// <summary>
/// What the inventory and the cloak have in common: a header, the lists, and the tabs below them.
/// These stand in a column, so the lists get the room of whichever row is hidden.
/// </summary>
public abstract class AbstractInventoryLayer : AbstractSubLayer
{
    [FromTemplate] Box body = null!;
    [FromTemplate] Node header = null!;
    [FromTemplate] Label headerTitle = null!;
    [FromTemplate] Label headerTitleDesc = null!;
    [FromTemplate] Q7Button filterButton = null!;

    /// <summary>In the order of <see cref="InventoryCategory"/>.</summary>
    [FromTemplate] List<InventorySubFooter> inventorySubFooters = [];

    readonly Signal<Unit> backPressed = new();

    [FromTemplate] public InventoryListLayout ListLayout { get; private set; } = null!;
    [FromTemplate] public InventoryThemeLayout ThemeListLayout { get; private set; } = null!;
    [FromTemplate] public InventoryWishLayout? WishListLayout { get; private set; }
    [FromTemplate] public InventoryMainCategory? MainCategory { get; private set; }
    [FromTemplate] public InventoryFooter InventoryFooter { get; private set; } = null!;

    public IReadOnlyList<InventorySubFooter> SubFooters => inventorySubFooters;

    /// <summary>The back key or the close button. The screen doesn't close by itself.</summary>
    public Observable<Unit> BackPressed => backPressed;
    public Observable<Unit> FilterClicked => filterButton.Clicked;

    protected Label HeaderTitleDesc => headerTitleDesc;
    protected Node FilterButton => filterButton.Node;

    /// <summary>Shows the model's mode and main category.</summary>
    public abstract void SetMode(InventoryModel model);

    public void UpdateFilterButton(bool isOn) => filterButton.Node.Find("on")!.Active = isOn;

    /// <summary>Gives the lists their size now, since they need it to know whether they scroll.</summary>
    public void Arrange() => Layout.Now(body);

    protected override void OnBack(BackReason reason)
    {
        if (IsStill) backPressed.Raise(Unit.Default);
    }

    /// <summary>Without any text there is no header.</summary>
    protected void UpdateHeaderTitleText(string title, string description)
    {
        header.Active = title != "" || description != "";
        headerTitle.Text = title;
        headerTitle.Node.Active = title != "";
        headerTitleDesc.Text = description;
        headerTitleDesc.Node.Active = description != "";
    }
}
