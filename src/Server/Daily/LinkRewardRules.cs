namespace Varnel.Ostrel.Server.Daily;

using Varnel.Ostrel.Proto;

/// <summary>The presents behind links, by the links' ids.</summary>
public sealed record LinkRewardRules(IReadOnlyDictionary<string, LinkRewardRules.Present> Presents)
{
    /// <summary>With the heading and message that the gift box shows.</summary>
    public sealed record Present(string Title, string Text, IReadOnlyList<Reward> Goods);
}
