namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Items;

/// <summary>Lists received items, a row for the first item of each group. Without a confirm action only its owner closes it.</summary>
[Screen(SubLayerType.ItemGetMulti, LayerType.Front, LayerStyle.Popup)]
public sealed class ItemGetMultiLayer : AbstractSubLayer
{
    [FromTemplate] Image background = null!;
    [FromTemplate] Label itemCountLabel = null!;
    [FromTemplate] ScrollView scrollRect = null!;

    /// <summary>The list grows with its rows up to this height.</summary>
    [FromTemplate] float maxListHeight;
    [FromTemplate] LuckyBagResultItem itemTemplate = null!;
    [FromTemplate] Node getRoot = null!;
    [FromTemplate] Node thankRoot = null!;
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Node light = null!;

    /// <summary>Normal, rare, super rare.</summary>
    [FromTemplate] Color[] rarityColor = [];

    Action? onConfirm;

    public void SetupForGet(IEnumerable<UserItemData[]> items, Action? onConfirm) => Setup([.. items], isThankYou: false, onConfirm);

    /// <summary>After a purchase. The back key doesn't confirm this form.</summary>
    public void SetupForThankyou(IEnumerable<UserItemData[]> items, Action? onConfirm) => Setup([.. items], isThankYou: true, onConfirm);

    /// <summary>Lights up the plain dark ground behind the list.</summary>
    public void Shine() => light.Active = true;

    protected override Task OnOpen()
    {
        confirmButton.Clicked.Subscribe(_ => Confirm()).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        if (!thankRoot.Active) Confirm();
    }

    void Setup(UserItemData[][] groups, bool isThankYou, Action? onConfirm)
    {
        this.onConfirm = onConfirm;
        getRoot.Active = !isThankYou;
        thankRoot.Active = isThankYou;
        confirmButton.Node.Active = onConfirm != null;
        itemCountLabel.Text = $"- {groups.Length}アイテム -";
        var best = groups.SelectMany(group => group).Select(item => item.Master!.Rarity).DefaultIfEmpty().Max();
        background.Color = rarityColor.OfRarity(best);

        var content = scrollRect.Content;
        content.RemoveChildren();
        foreach (var group in groups)
        {
            var row = itemTemplate.Spawn(content);
            row.Setup(group[0]);
        }
        Layout.Now(content);
        scrollRect.Node.Get<Hint>()!.Wanted = new(-1, Math.Min(content.Rect.Height, maxListHeight));
    }

    void Confirm()
    {
        if (!IsStill || onConfirm == null) return;

        onConfirm();
        Close();
    }
}
