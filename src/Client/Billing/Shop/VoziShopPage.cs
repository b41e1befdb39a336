namespace Varnel.Ostrel.Billing;

/// <summary>The keys of the sections at which the shop can open. Any other key opens it at its top.</summary>
public static class VoziShopPage
{
    public const string Limited = "limited_pack", Packs = "package", Exclusive = "exclusive_pack";
    public const string Main = "main", Passes = "subscription_pack";
}
