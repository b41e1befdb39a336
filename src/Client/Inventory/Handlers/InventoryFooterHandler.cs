/*
 * Turns a tap on a tab into a change of the model, redraws the rows that depend on it, and then
 * raises Changed so that its subscribers can rebuild the list. Influence runs downwards: the main
 * category helps decide which inventory categories are offered, and the inventory category decides
 * which row of subcategories is visible. The chosen tabs live in the model alone; the handler's
 * own state is the set of disabled tabs.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Master;

/// <summary>Keeps the three rows of tabs and the model's categories in step.</summary>
public sealed class InventoryFooterHandler
{
    readonly InventoryModel model;
    readonly AbstractInventoryLayer layer;
    readonly SettingMasterRepository.CategoryData? categoryData;
    /// <summary>
    /// Only ever grows, and overrides the rules in IsOffered.
    /// </summary>
    readonly HashSet<InventoryCategory> disabled = [];
    readonly Signal<Unit> changed = new();

    public InventoryFooterHandler(InventoryModel model, AbstractInventoryLayer layer, SettingMasterRepository.CategoryData? categoryData)
    {
        this.model = model;
        this.layer = layer;
        this.categoryData = categoryData;
        // The subscriptions end with the layer, so this class needs no disposal. A layer may have
        // no row of main categories.
        layer.MainCategory?.Chosen.Subscribe(OnChangeMainCategory).AddTo(layer);
        layer.InventoryFooter.Chosen.Subscribe(OnChangeInventoryCategory).AddTo(layer);
        foreach (var subFooter in layer.SubFooters)
        {
            subFooter.SlideTime = 0;
            subFooter.Chosen.Subscribe(OnChangeSubCategory).AddTo(layer);
        }
    }

    /// <summary>The player has chosen another tab, in any row.</summary>
    public Observable<Unit> Changed => changed;

    /// <summary>Shows the model's categories, without a report.</summary>
    public void Show()
    {
        layer.MainCategory?.SetActiveToggle(MainCategory.INVENTORY, model.IsMyInventory);
        layer.MainCategory?.SetActiveToggle(MainCategory.CLOAK, model.IsMyInventory);
        layer.MainCategory?.Mark(model.CurrentMainCategory);
        ShowFooter();
    }

    /// <summary>Hides tabs for as long as the screen is open.</summary>
    public void DisableTabs(IEnumerable<InventoryCategory> categories)
    {
        disabled.UnionWith(categories);
        ShowFooter();
    }

    void OnChangeMainCategory(MainCategory category)
    {
        // The model has to hold the new tab before the layer and the footer read it. Changed comes
        // last, because its subscribers build the list from the model.
        model.CurrentMainCategory = category;
        layer.SetMode(model);
        ShowFooter();
        changed.Raise(Unit.Default);
    }

    void OnChangeInventoryCategory(InventoryCategory category)
    {
        model.InventoryCategory = category;
        ShowSubFooter();
        changed.Raise(Unit.Default);
    }

    void OnChangeSubCategory(SubCategory category)
    {
        model.SubCategory = category;
        changed.Raise(Unit.Default);
    }

    void ShowFooter()
    {
        // Goes through the whole enum, so that a tab hidden under one main category comes back
        // under another.
        foreach (var category in Enum.GetValues<InventoryCategory>()) layer.InventoryFooter.SetActiveToggle(category, IsOffered(category));
        layer.InventoryFooter.Mark(model.InventoryCategory);
        ShowSubFooter();
    }

    void ShowSubFooter()
    {
        var isFixedTheme = model is { InventoryCategory: InventoryCategory.THEME, IsItemCategoryFilterForTheme: true };
        foreach (var (index, subFooter) in layer.SubFooters.Index())
        {
            // A row belongs to the category whose numeric value equals its index, so SubFooters
            // must keep the order of the enum: a category of value 1 shows the second row and
            // hides the rest. A hidden footer hides them all, and so does a theme list fixed to an
            // item category.
            subFooter.Node.Active = index == (int)model.InventoryCategory && layer.InventoryFooter.Node.Active && !isFixedTheme;
            // A hidden row keeps its old mark, and gets the current one here when it is shown
            // again.
            if (subFooter.Node.Active) subFooter.Mark(model.SubCategory, categoryData);
        }
    }

    bool IsOffered(InventoryCategory category) => !disabled.Contains(category) && category switch
    {
        InventoryCategory.THEME => model.IsMyInventory,
        InventoryCategory.FRUIT => model.CurrentMainCategory != MainCategory.CLOAK && model.Mode is not (Mode.CLOAK_IN or Mode.CLOAK_OUT),
        _ => true,
    };
}
