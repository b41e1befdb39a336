namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Proto;

/// <summary>What a new player begins with, besides all that the first looks and the first room consist of.</summary>
/// <param name="Looks">Names of whole outfits that new players own: what the two avatars wear, then more to choose from.</param>
/// <param name="Room">Name of a whole layout.</param>
/// <param name="Nickname">With <paramref name="AvatarNames"/> for those who skip the tutorial, where players choose their own.</param>
public sealed record StartRules(
    IReadOnlyList<string> Looks, string Room, IReadOnlyList<string> Portraits, IReadOnlyList<Reward> Goods, string Nickname,
    IReadOnlyList<string> AvatarNames);
