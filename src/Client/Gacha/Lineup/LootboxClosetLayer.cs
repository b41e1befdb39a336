namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;

/// <summary>A gacha's items on shelves behind the avatars, before the theme's picture or its room.</summary>
[Screen(SubLayerType.LootboxCloset, LayerType.Back)]
public sealed class LootboxClosetLayer : AbstractClosetLayer<DisplayItems, LootboxClosetLayout, LootboxClosetLayoutItem>
{
    [FromTemplate] Q7RawImage bgImage = null!;
    [FromTemplate] Image transparentBg = null!;
    [FromTemplate] Image floorImage = null!;

    GachaType currentType;
    Action<int, string>? onSelectItem;
    Func<int, string, bool>? isEquipped;

    /// <summary>Comes before the first list.</summary>
    public void SetDelegate(Action<int, string> onSelectItem, Action<Vector2> onFlicked, Func<int, string, bool> isEquipped)
    {
        this.onSelectItem = onSelectItem;
        this.isEquipped = isEquipped;
        Flicked.Subscribe(onFlicked).AddTo(this);
    }

    /// <param name="usePot">The stage's room shows through, in place of the picture.</param>
    /// <param name="direction">1 slides the shelves in from the left, -1 from the right; 0 refills them.</param>
    public void UpdateList(
        string backgroundUrl, bool usePot, IReadOnlyList<DisplayItems> displayItems, int direction, Color backgroundColor,
        float colorDuration, GachaType type)
    {
        currentType = type;
        UpdateList(displayItems, direction, scrollPositionY: 0, enableBack: type != GachaType.FashionPair);
        Tween.Kill(floorImage);
        _ = floorImage.TweenColor(backgroundColor, colorDuration);
        bgImage.Node.Active = !usePot && backgroundUrl != "";
        transparentBg.Node.Active = !bgImage.Node.Active;
        transparentBg.Color = backgroundColor with { A = 0.5f };
        if (bgImage.Node.Active) bgImage.SetTextureAsync(backgroundUrl, setNativeSize: true, FillWidth);
    }

    public void UpdateSelect() => CurrentLayout?.UpdateSelect();

    protected override LootboxClosetLayout CreateCloset()
    {
        var layout = base.CreateCloset();
        layout.Prepare(isPair: currentType == GachaType.FashionPair, onSelectItem, isEquipped);
        return layout;
    }

    void FillWidth() => bgImage.Box.Grow *= Box.Rect.Width / Math.Max(1, bgImage.Box.Grow.X);
}
