namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using Varnel.Ostrel.Reactions;

/// <summary>
/// A page or a comment as the screens show it. What a later call can change is reactive, and all screens share a page's record, so that
/// each follows what is done on another.
/// </summary>
public sealed class PeloraNoteData
{
    public PeloraNoteDataType DataType { get; init; }

    /// <summary>The page's or the comment's.</summary>
    public string Id { get; init; } = "";

    public string MyCode { get; init; } = "";
    public string Nickname { get; set; } = "";
    public string AvorinThumbUrl1 { get; set; } = "";
    public string AvorinThumbUrl2 { get; set; } = "";
    public string BadgeItemId { get; set; } = "";
    public bool IsMine { get; init; }
    public long CreateTime { get; init; }

    public ReactiveProperty<string> Subject { get; } = new("");
    public ReactiveProperty<string> Description { get; } = new("");
    public ReactiveProperty<IReadOnlyList<PeloraNoteItemInfo>> ItemInfos { get; } = new([]);
    public ReactiveProperty<PeloraNoteRangeType> Range { get; } = new();
    public ReactiveProperty<string> CategoryName { get; } = new("");
    public ReactiveProperty<int> CategoryId { get; } = new();
    public ReactiveProperty<PeloraNoteCommentLimitType> CommentLimitType { get; } = new();
    public ReactiveProperty<bool> IsEdited { get; } = new();

    /// <summary>The player has clipped the page.</summary>
    public ReactiveProperty<bool> Watching { get; } = new();

    public ReactiveProperty<bool> Locked { get; } = new();
    public bool Pinned { get; set; }
    public bool IsDelete { get; set; }

    /// <summary>When it was listed last, something had happened on the page since the player read it.</summary>
    public bool Badge { get; set; }

    public ReactiveProperty<int> CommentNum { get; } = new();
    public ReactiveProperty<int> ReactionNum { get; } = new();
    public ReactiveProperty<ReactionType> MyReactionType { get; } = new();
    public ReactionList AllReactionTypes { get; } = new();

    public ReactiveProperty<bool> HasNgWordSubject { get; } = new();

    /// <summary>Never set on the player's own entries.</summary>
    public bool HasNgWordDescription { get; set; }

    public MentionInfo? Mention { get; init; }

    /// <summary>The player may not comment on this page.</summary>
    public bool IsCommentLimited { get; set; }

    /// <summary>The chat page of a premium shop.</summary>
    public bool IsSpecialNote { get; set; }

    public PageInfo? PageInfo { get; set; }
    public CommentInfo? CommentInfo { get; init; }
}
