namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

/// <summary>A page that is being written or edited.</summary>
public sealed class PeloraNoteDraftData : AbstractPeloraNoteDraftData
{
    public ReactiveProperty<string> Title { get; } = new("");
    public ReactiveProperty<CategoryInfo?> Category { get; } = new();
    public ReactiveProperty<PeloraNoteRangeType> Range { get; } = new(PeloraNoteRangeType.Public);
    public ReactiveProperty<PeloraNoteCommentLimitType> CommentLimit { get; } = new();

    string begun = "";

    /// <summary>The page that is edited; none for a new one.</summary>
    public PeloraNoteData? EditNoteData { get; set; }

    public bool IsEditMode => EditNoteData != null;

    /// <summary>The editor has opened with a given text, and so hasn't offered the stored draft.</summary>
    public bool IsPrefilled { get; private set; }

    /// <summary>There is something to lose.</summary>
    public bool IsChanged => IsEditMode ? Json.Write(ToJsonData()) != begun : IsEditing;

    /// <summary>The comment limit alone doesn't count as input.</summary>
    public override bool IsEditing =>
        base.IsEditing || Title.Value != "" || Range.Value != PeloraNoteRangeType.Public || Category.Value != null;

    /// <summary>The editor opens with the page as it is.</summary>
    public void Begin(bool isPrefilled)
    {
        IsPrefilled = isPrefilled;
        begun = Json.Write(ToJsonData());
    }

    /// <summary>The comment limit and the item-name switch keep their values.</summary>
    public void Override(PeloraNoteContent content)
    {
        Title.Value = content.Title;
        Comment.Value = content.Comment;
        Category.Value = content.Category;
        Range.Value = content.Range;
        Items.Value = [.. content.Items.DistinctBy(item => item.ItemMst.Id)];
    }

    public void ClearMarks() =>
        Items.Value = [.. Items.Value.Select(item => item with { ExchangeItemType = PeloraNoteExchangeItemType.All })];

    public PeloraNoteDraftJsonData ToJsonData() => new()
    {
        title = Title.Value,
        comment = Comment.Value,
        range = Range.Value,
        commentLimit = CommentLimit.Value,
        categoryId = Category.Value?.CategoryId ?? 0,
        isSetItemName = IsSetItemName.Value,
        itemIds = [.. ItemIds],
        exchangeItemInfos = [.. ExchangeItemInfos.Select(mark => new PeloraNoteExchangeItemInfo(mark))],
    };
}
