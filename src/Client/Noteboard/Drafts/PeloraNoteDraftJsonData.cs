namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;

/// <summary>A page draft as the device stores it.</summary>
[Serializable]
public sealed class PeloraNoteDraftJsonData
{
    public string title = "";
    public string comment = "";
    public PeloraNoteRangeType range;
    public PeloraNoteCommentLimitType commentLimit;

    /// <summary>0 for none.</summary>
    public int categoryId;

    public bool isSetItemName;
    public string[] itemIds = [];
    public PeloraNoteExchangeItemInfo[] exchangeItemInfos = [];
}
