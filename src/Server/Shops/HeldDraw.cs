namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>A result that the player has seen but doesn't own yet.</summary>
/// <param name="Sets">The item ids of each draw.</param>
public sealed record HeldDraw(int ThemeId, int GachaId, string[][] Sets)
{
    internal static HeldDraw Of(GachaTurn turn, TurnType turnType) =>
        new(turn.Theme.Id, turn.Gacha.GachaId, [.. turn.Draw(turnType).Select(set => set.ItemList.Select(item => item.ItemId).ToArray())]);

    public List<GachaReward> Rewards() =>
        [.. Sets.Select(set => new GachaReward { ItemList = { set.Select(id => new Reward { ItemId = id, Qty = 1 }) } })];
}
