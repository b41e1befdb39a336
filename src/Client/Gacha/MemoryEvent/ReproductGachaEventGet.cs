namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.ReproductGachaEvent;
using Varnel.Ostrel.Shop;

/// <summary>Presents the memory that was found, and for a new one its stamp. Its owner closes it.</summary>
[Screen(SubLayerType.ReproductGachaEventGetLayer, LayerType.Front, LayerStyle.Popup)]
public sealed class ReproductGachaEventGet : AbstractSubLayer
{
    const double CardSeconds = 2, StampSeconds = 3;

    [FromTemplate] Q7Button screenButton = null!;
    [FromTemplate] Node memory = null!, newIcon = null!, tapHint = null!;
    [FromTemplate] ThemeCard themeCard = null!;
    [FromTemplate] ReproductGachaEventStamp stampCard = null!;

    /// <summary>Ends when the player has tapped through it.</summary>
    /// <param name="card">As it was before the memory was opened.</param>
    public async Task PlayAsync(ThemeInfo theme, StampCardInfo card, bool isNew, Func<string, ClientItemMst?> getMaster)
    {
        stampCard.Setup(card, getMaster);
        stampCard.Node.Active = false;
        newIcon.Active = isNew;
        themeCard.Show(new ThemeItem(theme));
        PlaySe(SeType.GetGacha.ToName());
        await WaitForTapAsync(CardSeconds);
        if (!isNew) return;

        memory.Active = false;
        stampCard.Node.Active = true;
        stampCard.StampAnimationAsync(theme.ThemeId).Forget(Gone);
        PlaySe(SeType.GetStamp.ToName());
        await WaitForTapAsync(StampSeconds);
    }

    protected override void OnBack(BackReason reason) { }

    async Task WaitForTapAsync(double deafSeconds)
    {
        await Wait.Seconds(deafSeconds, Gone);
        tapHint.Active = true;
        await screenButton.Clicked.FirstAsync(Gone);
        tapHint.Active = false;
    }
}
