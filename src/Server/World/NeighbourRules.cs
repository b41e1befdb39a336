namespace Varnel.Ostrel.Server.World;

/// <summary>One of the players whom the server plays.</summary>
/// <param name="Looks">Names of the two avatars' outfits, which are those of their portraits too.</param>
public sealed record NeighbourRules(string Nickname, IReadOnlyList<string> AvatarNames, IReadOnlyList<string> Looks, string Room);
