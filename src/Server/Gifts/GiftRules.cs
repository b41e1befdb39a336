namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;

/// <param name="Prices">The Vozi that one copy costs to give, by its rarity.</param>
/// <param name="CampaignPercent">Taken off while "gift-campaign" runs on the calendar.</param>
/// <param name="MostKinds">Different items in one gift or offer.</param>
/// <param name="ExchangeHours">How long an offer waits for the other side, and how long a finished exchange stays listed.</param>
/// <param name="AnswerSeconds">The longest that a neighbour takes to answer.</param>
/// <param name="NeighbourDays">One day in so many a friend gives something, and on another one proposes an exchange.</param>
/// <param name="Welcome">What a new player finds in the gift box.</param>
public sealed record GiftRules(
    IReadOnlyDictionary<ItemRarity, int> Prices, int LeastPrice, int CampaignPercent, int MostKinds, int MessageLength,
    int ExchangeHours, int CancelsADay, int AnswerSeconds, int NeighbourDays, IReadOnlyList<GiftRules.Parcel> Welcome)
{
    /// <param name="Days">How long it waits; 0 is for ever.</param>
    /// <param name="From">The neighbour who sends it; without one it comes from the game.</param>
    public sealed record Parcel(Reward Goods, string Title, string Text, int Days = 0, string From = "");
}
