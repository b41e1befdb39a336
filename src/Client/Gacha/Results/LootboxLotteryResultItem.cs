namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>A drawn item in a frame of its rarity's colour.</summary>
public sealed class LootboxLotteryResultItem : Component
{
    [FromTemplate] Q7Image itemThumbnail = null!;
    [FromTemplate] Q7Image thumbnailFrame = null!;
    [FromTemplate] Q7Image rarityIcon = null!;
    [FromTemplate] Q7Image[] attributeIcons = [];
    [FromTemplate] Node newIcon = null!;
    [FromTemplate] Animator animator = null!;
    [FromTemplate] ItemRaritySpriteHolder raritySprites = null!;
    [FromTemplate] ItemAttributeSpriteHolder attributeSprites = null!;

    /// <summary>Normal, rare, super rare.</summary>
    [FromTemplate] Color[] rarityColors = [];

    public ItemRarity Rarity { get; private set; }

    /// <param name="hide">It keeps its place, but shows only once it is played.</param>
    public void Setup(UserItemData item, bool hide)
    {
        var master = item.Master!;
        Rarity = master.Rarity;
        itemThumbnail.ShowSmall(master.Id, master.Category);
        thumbnailFrame.Color = rarityColors.OfRarity(Rarity);
        raritySprites.Show(rarityIcon, Rarity);
        attributeSprites.Show(attributeIcons, master.Attributes);
        newIcon.Active = item.IsNew;
        if (hide) Node.Scale = Vector3.Zero;
    }

    /// <summary>Pops up.</summary>
    public void Play()
    {
        PlayAnimation();
        Node.Scale = new(0.5f);
        Node.TweenScale(Vector3.One, 0.6).Ease(Ease.OutBack);
    }

    /// <summary>Lets a rare item sparkle.</summary>
    public void PlayAnimation()
    {
        if (Rarity is ItemRarity.Rare or ItemRarity.SuperRare) SparkleAsync().Forget(Gone);
    }

    // A cell that is woken in this frame would start its default state over it.
    async Task SparkleAsync()
    {
        await Wait.Frames(1, Gone);
        animator.Play(Rarity == ItemRarity.SuperRare ? "start_srare" : "start_rare");
    }
}
