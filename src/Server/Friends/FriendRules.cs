namespace Varnel.Ostrel.Server.Friends;

/// <param name="TagNames">What the tags are called until the player names them.</param>
/// <param name="AnswerSeconds">A neighbour answers a request, yell or like within this time, and no sooner than in half of it.</param>
/// <param name="OpenRequests">Neighbours send a player no further request while so many wait.</param>
/// <param name="AskAgainDays">A neighbour doesn't ask the same player again within so many days, even if declined.</param>
/// <param name="YellsADay">How many friends yell of their own accord.</param>
/// <param name="LikesADay">How many neighbours like a player's room of their own accord.</param>
/// <param name="Footprints">How many visits are remembered.</param>
public sealed record FriendRules(
    IReadOnlyList<string> TagNames, int LongestTagName, int AnswerSeconds, int OpenRequests, int AskAgainDays,
    int YellsADay, int LikesADay, int Footprints);
