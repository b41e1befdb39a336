/*
 * Decides how name, count and release date share the block. UpdateInfo resets it and fills it by
 * the item's type and category; the other methods overwrite single parts, so they have to be
 * called after it.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The name block of an item's detail, with the count and the release date.</summary>
public sealed class ItemDetailNameInfo : Component
{
    [FromTemplate] Label nameText = null!;
    [FromTemplate] Q7Button itemNameCopy = null!;
    [FromTemplate] Node countRoot = null!;
    [FromTemplate] Node countIcon = null!;
    [FromTemplate] Label countLabel = null!;
    [FromTemplate] Label releaseDate = null!;

    public Observable<Unit> ItemNameCopyObservable => itemNameCopy.Clicked;

    public void UpdateInfo(ClientItemMst master, int stock, DateTime releaseTime, bool stockIncludeInItemName)
    {
        var count = master.ToDetailCountString(stock, stockIncludeInItemName);
        // Undoes what an earlier text or item has left, as the branches below turn on just what
        // they need.
        itemNameCopy.Node.Active = true;
        countRoot.Active = false;
        ReleaseDataSetActive(false);
        // Asked before the category, so these tickets keep a plain name with the count beside it.
        if (master.Type is ItemType.ExclusiveTicket or ItemType.BreachTicket)
        {
            nameText.Text = master.Name;
            if (stock >= 1) SetCountOnly(count);
        }
        else if (master.Category is ItemCategory.CurrencyVozi or ItemCategory.EventTicket or ItemCategory.Function)
        {
            // The count string replaces the name here, and at a stock of 0 the name is shown
            // alone.
            nameText.Text = stock >= 1 ? count : master.Name;
        }
        else
        {
            nameText.Text = stockIncludeInItemName ? count : master.Name;
            // A stock of 3 gets its own line unless the name already includes it; a stock of 0
            // gets none.
            if (stock >= 1 && !stockIncludeInItemName) ShowCount($"所持数 : {count}", withIcon: true);
            // This value stands for an unknown release, and the date stays hidden.
            if (releaseTime == DateTime.MinValue) return;

            releaseDate.Text = $"リリース日：{releaseTime.FormatTimeYYYYMD()}";
            ReleaseDataSetActive(true);
        }
    }

    /// <summary>An empty text changes nothing.</summary>
    public void SetCountOnly(string? text)
    {
        if (!string.IsNullOrEmpty(text)) ShowCount(text, withIcon: false);
    }

    /// <summary>Shows a text in place of the whole block. An empty one changes nothing.</summary>
    public void SetTextOnly(string? text)
    {
        if (string.IsNullOrEmpty(text)) return;

        countRoot.Active = false;
        ReleaseDataSetActive(false);
        SetInfoAsItemName(text);
    }

    public void SetInfoAsItemName(string text)
    {
        nameText.Text = text;
        // The copy button copies the master's name and not this text, so it is hidden along with
        // the name.
        itemNameCopy.Node.Active = false;
    }

    public void ReleaseDataSetActive(bool active) => releaseDate.Node.Active = active;

    void ShowCount(string text, bool withIcon)
    {
        countRoot.Active = true;
        countIcon.Active = withIcon;
        countLabel.Text = text;
    }
}
