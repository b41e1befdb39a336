namespace Varnel.Ostrel.Noteboard;

/// <summary>A comment draft as the device stores it.</summary>
[Serializable]
public sealed class PeloraNoteCommentDraftJson
{
    public string mentionUserMyCode = "";
    public string comment = "";
    public bool isSetItemName;
    public string[] itemIds = [];
    public PeloraNoteExchangeItemInfo[] exchangeItemInfos = [];
}
