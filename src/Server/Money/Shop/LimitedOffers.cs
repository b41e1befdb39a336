namespace Varnel.Ostrel.Server.Money;

using System.Security.Cryptography;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.World;

/// <summary>When each limited section has opened for a player, and which have greeted them.</summary>
public sealed class LimitedOffers : Document
{
    /// <summary>There an offer's picture has an address of its own for each player. Whoever loads it sees the offer.</summary>
    public const string Route = "offers";

    public Dictionary<string, long> OpenedAt { get; set; } = [];
    public HashSet<string> Seen { get; set; } = [];

    /// <summary>Part of those addresses.</summary>
    public string Secret { get; set; } = "";

    public static TriggeredShopInfo Greeting(Call call, VoziSection section)
    {
        var offers = call.Get<LimitedOffers>(call.Me);
        if (offers.Secret == "") call.Edit(offers).Secret = RandomNumberGenerator.GetHexString(32, lowercase: true);
        return new(section.Offer) { ImageUrl = $"{call.Content.WebAddress}/{Route}/{offers.Ticket(section)}" };
    }

    /// <summary>Answers where the picture lies; null if there is none.</summary>
    public static string? Show(Call call, string ticket)
    {
        foreach (var offers in call.All<LimitedOffers>().Where(offers => offers.Secret != ""))
        {
            if (call.Content.All<VoziSection>().FirstOrDefault(section => offers.Ticket(section) == ticket) is not { } shown) continue;

            call.Edit(offers).Seen.Add(shown.Id);
            return shown.Offer.ImageUrl;
        }
        return null;
    }

    string Ticket(VoziSection section) => $"{section.Id}-{Secret}";
}
