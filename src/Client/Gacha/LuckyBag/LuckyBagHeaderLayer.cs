namespace Varnel.Ostrel.Gacha;

/// <summary>The selected bag's banner, its buy limit, and a mark when few are left.</summary>
[Screen(SubLayerType.LuckyBagHeader, LayerType.Middle, LayerStyle.Header)]
public sealed class LuckyBagHeaderLayer : AbstractSubLayer
{
    const double OpenTime = 0.2, CloseTime = 0.1;

    /// <summary>Two frames for banners, used in turn so that one can fade while the other comes.</summary>
    [FromTemplate] Group slotA = null!, slotB = null!;
    [FromTemplate] Node lowStockBadge = null!, limitFrame = null!;
    [FromTemplate] Label limitLabel = null!;

    Group? currentSlot;
    string oldUrl = "";

    public override bool IgnoreBack => true;

    /// <param name="url">Empty for none.</param>
    public void SetBannerUrl(string url)
    {
        if (url == oldUrl) return;

        oldUrl = url;
        if (currentSlot is not null) Hide(currentSlot);
        if (url == "") return;

        Show(currentSlot = currentSlot == slotB ? slotA : slotB, url);
    }

    /// <param name="limit">0 for none.</param>
    public void SetStockStatus(int limit, bool lowStock)
    {
        limitFrame.Active = limit > 0;
        limitLabel.Text = $"{limit}<size=24>個まで</size>";
        lowStockBadge.Active = lowStock;
    }

    static Q7RawImage PictureOf(Group slot) => slot.Node.Below<Q7RawImage>(sleeping: true)[0];

    static void Show(Group slot, string url)
    {
        Tween.Kill(slot);
        Tween.Kill(slot.Node);
        slot.Alpha = 1;
        slot.Node.Scale = Vector3.Zero;
        slot.Node.Active = true;
        PictureOf(slot).SetTextureAsync(
            url, setNativeSize: false, onFinish: () => slot.Node.TweenScale(Vector3.One, OpenTime).Ease(Ease.InOutBack));
    }

    static void Hide(Group slot)
    {
        PictureOf(slot).LoadDispose();
        Tween.Kill(slot);
        slot.TweenAlpha(0, CloseTime).OnDone(() => slot.Node.Active = false);
    }
}
