namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>
/// Opens a lucky bag, on a set of its own for each kind. Of the tracks or groups "N", "R" and "SR" only that of the best item plays.
/// </summary>
public sealed class LuckyBagAnimScene : AbstractDrawScene
{
    static readonly Dictionary<ItemRarity, string> RarityToName = new()
    {
        [ItemRarity.Normal] = "N",
        [ItemRarity.Rare] = "R",
        [ItemRarity.SuperRare] = "SR",
    };

    [FromTemplate] LuckyBagAnim normalAnim = null!, quenlowAnim = null!, choiceBagAnim = null!;

    protected override Timeline Director => CurrentAnim.Director;
    protected override bool IsLuckyBag => true;

    LuckyBagAnim CurrentAnim => Parameter.AnimType switch
    {
        AnimType.LuckyBag => normalAnim,
        AnimType.LuckyBagQuenlow => quenlowAnim,
        AnimType.LuckyBagChoice => choiceBagAnim,
        var other => throw new ArgumentException($"{other} opens no bag"),
    };

    protected override Task PrepareAsync()
    {
        var best = BestOf(Parameter.Items.MainItems.SelectMany(set => set));
        foreach (var (rarity, name) in RarityToName) Director.Find(name)?.Muted = rarity != best;
        CurrentAnim.Node.Active = true;
        return Task.WhenAll(
            SetTimelineAudioAsync("bgm", CurrentAnim.BgmName),
            CreatePuppetsAsync(CurrentAnim.Places, ItemType.AccessoryRight, ItemType.AccessoryLeft));
    }

    protected override void Open()
    {
        Director.Play();
        OfferSkipAsync().Forget(Gone);
    }

    protected override void OnReceiveSignal(string message)
    {
        if (message != "stop") return;

        Director.Speed = 0;
        ShowResult();
    }
}
