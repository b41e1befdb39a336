namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto.Memories;

/// <summary>A row of the history: the reactions to one photo, or the heading of their day.</summary>
/// <param name="IsMyReaction">The player that the row names is the one who reads it.</param>
public sealed record AlbumReactionHistoryData(PhototReactionGroup Group, AlbumReactionCategory Category, bool IsMyReaction)
{
    public bool HeaderMode { get; init; }
    public DateTime Day => TimeExtention.Local(Group.ReactionTime).Date;

    public string Message => (Category, Group.OtherUserCount) switch
    {
        (AlbumReactionCategory.MyPhoto, < 1) => "あなたのフォトにリアクションしました",
        (AlbumReactionCategory.MyPhoto, var others) => $"他{others}名があなたのフォトにリアクションしました",
        (_, < 1) => "このフォトにリアクションしました",
        (_, var others) => $"他{others}名もこのフォトにリアクションしました",
    };
}
