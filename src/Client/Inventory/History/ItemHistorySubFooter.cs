/*
 * Composes the tab labels from a verb and the category's noun. The page builds its notice for an
 * empty list with the same NameOf, so the two agree.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;

/// <summary>The history's tabs for what came and what went.</summary>
public sealed class ItemHistorySubFooter : TabRow<ItemHistorySearchType>
{
    static readonly Dictionary<ItemHistoryCategory, string> nouns = new()
    {
        [ItemHistoryCategory.Item] = "アイテム",
        [ItemHistoryCategory.Vozi] = "zu",
        [ItemHistoryCategory.Zorido] = "ziv",
        [ItemHistoryCategory.Etc] = "もの",
    };

    [FromTemplate] Label obtainText = null!;
    [FromTemplate] Label consumeText = null!;

    public static string NameOf(ItemHistoryCategory category, ItemHistorySearchType searchType)
    {
        // Item with Use gives "手放したアイテム", but Vozi with Use gives "使用したzu". A category without a
        // noun leaves the verb alone.
        var verb = searchType == ItemHistorySearchType.Get ? "手に入れた" : category == ItemHistoryCategory.Item ? "手放した" : "使用した";
        return verb + nouns.GetValueOrDefault(category, "");
    }

    public void UpdateTabText(ItemHistoryCategory category)
    {
        obtainText.Text = NameOf(category, ItemHistorySearchType.Get);
        consumeText.Text = NameOf(category, ItemHistorySearchType.Use);
    }
}
