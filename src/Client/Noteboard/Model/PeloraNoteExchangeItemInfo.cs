namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>The mark of a wished or offered item, as drafts store it.</summary>
[Serializable]
public sealed class PeloraNoteExchangeItemInfo
{
    public string itemId = "";
    public PeloraNoteExchangeItemType type;

    public PeloraNoteExchangeItemInfo() { }

    public PeloraNoteExchangeItemInfo(ExchangeItemInfo info)
    {
        itemId = info.ItemId;
        type = info.Type;
    }

    public ExchangeItemInfo Convert() => new() { ItemId = itemId, Type = type };
}
