/*
 * Gives the text for the picker's sort button, empty for a value outside the enum.
 */
namespace Varnel.Ostrel.Noteboard;

public static class PeloraNoteMentionSortTypeExtensions
{
    public static string ToDisplay(this PeloraNoteMentionSortType type) => type switch
    {
        PeloraNoteMentionSortType.CommentDesc => "コメントが新しい順",
        PeloraNoteMentionSortType.CommentAsc => "コメントが古い順",
        _ => "",
    };
}
