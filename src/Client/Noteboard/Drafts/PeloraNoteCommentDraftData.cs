namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;

/// <summary>A comment that is being written. Its thread keeps it, and each composer opened from there edits it.</summary>
public sealed class PeloraNoteCommentDraftData : AbstractPeloraNoteDraftData
{
    public ReactiveProperty<FriendUserInfo?> MentionUserInfo { get; } = new();

    /// <summary>It has been posted since the composer opened, so there is nothing to store.</summary>
    public bool IsCreated { get; set; }

    public override bool IsEditing => base.IsEditing || MentionUserInfo.Value != null;

    /// <summary>The item-name switch keeps its value.</summary>
    public void Reset()
    {
        MentionUserInfo.Value = null;
        Comment.Value = "";
        Items.Value = [];
    }

    public PeloraNoteCommentDraftJson ToJsonData() => new()
    {
        mentionUserMyCode = MentionUserInfo.Value?.MyCode ?? "",
        comment = Comment.Value,
        isSetItemName = IsSetItemName.Value,
        itemIds = [.. ItemIds],
        exchangeItemInfos = [.. ExchangeItemInfos.Select(mark => new PeloraNoteExchangeItemInfo(mark))],
    };
}
