namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>The present behind a link, with the heading and message that the gift box shows.</summary>
public sealed record LinkRewardRules(string Title, string Text, IReadOnlyList<Reward> Goods);
