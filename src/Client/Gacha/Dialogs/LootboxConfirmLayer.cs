namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>Asks whether to draw or to buy a bag, and how to pay. It starts nothing itself.</summary>
[Screen(SubLayerType.LootboxConfirm, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LootboxConfirmLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button transactionButton = null!;
    [FromTemplate] Label confirmLabel = null!;
    [FromTemplate] Node buttonArea = null!;
    [FromTemplate] Node buttonGroupTemplate = null!;
    [FromTemplate] LootboxConfirmButton buttonTemplate = null!;
    [FromTemplate] Sprite voziIcon = null!, zoridoIcon = null!, ticketIcon = null!;

    public Observable<ExternalUrlPage> OpenWebObservable => transactionButton.Clicked.Select(_ => ExternalUrlPage.Transaction);

    /// <summary>The beginning of a question about a gacha or a bag.</summary>
    public static string Subject(string themeName, string name) => $"「{themeName}」の\n<b><color=question-subject>{name}</color></b> を";

    /// <param name="ticketCount">The player's gacha tickets. More can be bought meanwhile.</param>
    /// <param name="onSelect">A draw for the theme's currency, be it money or its own ticket. The sheet then closes.</param>
    /// <param name="onSelectTicket">A draw for a gacha ticket. The sheet stays.</param>
    public void Setup(
        CurrencyType category, string themeName, DetailInfo info, Observable<int> ticketCount, string exclusiveTicketId, bool isTutorial,
        Action<TurnType> onSelect, Action onSelectTicket)
    {
        confirmLabel.Text = $"{Subject(themeName, info.ButtonLabel)}まわしますか？";
        if (info.UseTicket)
        {
            var offer = new ConfirmOffer(ConfirmOffer.DrawWith("ガチャ券"), "1枚");
            var button = AddButton(AddGroup("tickets", ShowTicket), offer, ShowTicket, onSelectTicket);
            ticketCount.Subscribe(count => button.Interactable = count > 0).AddTo(this);
        }

        var group = AddGroup("money", ShowCurrency);
        foreach (var offer in ConfirmOffer.Of(category, info, isTutorial))
            AddButton(group, offer, ShowCurrency, () => Choose(() => onSelect(offer.TurnType)));

        void ShowTicket(Q7Image image) => image.Sprite = ticketIcon;

        void ShowCurrency(Q7Image image)
        {
            if (category == CurrencyType.Ticket) image.ShowTicket(exclusiveTicketId);
            else image.Sprite = category == CurrencyType.Zorido ? zoridoIcon : voziIcon;
        }
    }

    /// <param name="limitCount">How often the bag may be bought; below 1 without limit.</param>
    /// <param name="breachTicketId">For a bag that is sold out.</param>
    public void SetupForLuckyBag(
        string themeName, string productName, int price, int limitCount, int buyCount, string? breachTicketId, Action onExecute)
    {
        var usesTicket = !string.IsNullOrEmpty(breachTicketId);
        confirmLabel.Text = Subject(themeName, productName)
            + (usesTicket ? "\nzuとおとりおき券を使用して購入しますか？" : "購入しますか？")
            + (limitCount > 0 ? $"\n<color=popup-text>※あと{limitCount - buyCount}回購入できます</color>" : "");
        var offer = new ConfirmOffer(usesTicket ? "zuとおとりおき券を\n使用して購入する" : "<size=33>zu</size>\nで購入する", $"{price}");
        var button = AddButton(AddGroup("money", ShowVozi), offer, ShowVozi, () => Choose(onExecute));
        if (usesTicket) button.ShowBreachTicket(breachTicketId!);

        void ShowVozi(Q7Image image) => image.Sprite = voziIcon;
    }

    void Choose(Action action)
    {
        if (IsClosing) return;
        action();
        Close();
    }

    Node AddGroup(string name, Action<Q7Image> showIcon)
    {
        var group = buttonGroupTemplate.Spawn(buttonArea);
        group.Name = name;
        showIcon(group.Find("seal/icon")!.Get<Q7Image>()!);
        return group;
    }

    LootboxConfirmButton AddButton(Node group, ConfirmOffer offer, Action<Q7Image> showIcon, Action onSelect)
    {
        var button = buttonTemplate.Clone(group);
        button.Setup(offer, showIcon, onSelect);
        return button;
    }
}
