/*
 * Names each section of the shop after its file entry, checks its products and the needs of its
 * kind, and enters the products' rewards in the obtain route. Product ids must be unique across
 * all sections, so Faults reads the other sections as well.
 */
using Varnel.Ostrel.Proto.Content;
using Kind = Varnel.Ostrel.Proto.Content.VoziSection.Types.Kind;

namespace ContentBuilder.Master.Kinds;

/// <summary>The sections of the Vozi shop, in the order of their names.</summary>
sealed class VoziSectionKind() : ContentKind<VoziSection>("vozi/*/section.json")
{
    protected override void Complete(MessageFile<VoziSection> file, Sources sources) => file.Message.Id = file.Name;

    protected override IEnumerable<ContentException> Faults(MessageFile<VoziSection> file, Sources sources)
    {
        var section = file.Message;
        // This includes the section itself, so each product finds itself once and only a count
        // above 1 is a clash. Both sections that share an id report it.
        var all = Read(sources).SelectMany(other => other.Message.Products).ToList();
        foreach (var product in section.Products)
        {
            if (all.Count(other => other.Id == product.Id) > 1) yield return file.Fault("products", $"{product.Id} is used twice");
            if (product.Price < 1) yield return file.Fault("products", $"{product.Id} has no price");
            // This reads as (Kind == Passes) != (PassDays > 0): a pass without days is a fault,
            // and so are days on anything else.
            if (section.Kind == Kind.Passes != product.PassDays > 0)
                yield return file.Fault("products", $"{product.Id}: passes, and only they, have pass_days");
        }

        // The first arm that fits wins, so a section gets one such fault at most. The empty
        // section comes first; without that arm, empty ticket sections would slip through, as Any
        // finds nothing in them.
        var fault = section switch
        {
            { Products.Count: 0 } => "a section needs products",
            { Kind: Kind.TimeSale, Products: not [{ PictureUrl: not "" }] } => "a time sale is one product with a picture",
            { Kind: Kind.Limited } and ({ Offer: null } or { Hours: < 1 }) => "a limited section needs its offer and its hours",
            { Kind: Kind.ExclusiveTickets } when section.Products.Any(product => product.Rewards.Count == 0) => "the tickets are missing",
            _ => null,
        };
        if (fault is not null) yield return file.Fault("kind", fault);
    }

    /// <summary>
    /// Only rewards that EventGoods.IsCollected accepts enter the route.
    /// </summary>
    protected override void Publish(IReadOnlyList<VoziSection> entries, Sources sources) => sources.AddToRoute("vozi_shop", "zuショップ",
        entries.SelectMany(section => section.Products).SelectMany(product => product.Rewards, (_, reward) => reward.ItemId)
            .Where(EventGoods.IsCollected));
}
