namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>What a new player begins with, besides all that the first looks and the first room consist of.</summary>
public sealed record StartRules(IReadOnlyList<Coordinate> Looks, PotEquipItemInfo Room, IReadOnlyList<string> Portraits, IReadOnlyList<Reward> Goods);
