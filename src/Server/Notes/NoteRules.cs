namespace Varnel.Ostrel.Server.Notes;

/// <param name="RepeatSeconds">Within this time the same page or comment is refused, as after a lost reply.</param>
/// <param name="AnswerSeconds">A neighbour answers within this time, and no sooner than in half of it.</param>
/// <param name="NextAnswerSeconds">The same for each further answer to a page, from the one before it.</param>
/// <param name="AnswersToAPage">How many neighbours answer a player's new page, one after another.</param>
/// <param name="PagesOfANeighbour">Beyond these a neighbour deletes the oldest page in which no player has taken part.</param>
/// <param name="RestDays">A neighbour waits so long before the next page, and the whole town before the same everyday page.</param>
/// <param name="RetellDays">Nobody tells a story again within this time, nor repeats a page in which a player has taken part.</param>
public sealed record NoteRules(
    int LongestSubject, int LongestText, int LongestComment, int MostItems, int MostPages, int MostComments,
    int LongestHiddenWord, int MostHiddenWords, int RepeatSeconds,
    int AnswerSeconds, int NextAnswerSeconds, int AnswersToAPage, int FriendsWritingADay, int StrangersWritingADay, int PagesOfANeighbour,
    int RestDays, int RetellDays);
