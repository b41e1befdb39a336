namespace Varnel.Ostrel.Noteboard;

/// <summary>How the players to mention are narrowed and ordered.</summary>
public sealed class PeloraNoteMentionFilterData
{
    public ReactiveProperty<string> Name { get; } = new("");
    public ReactiveProperty<PeloraNoteMentionSortType> SortType { get; } = new(PeloraNoteMentionSortType.CommentDesc);
}
