/*
 * Turns each bag of one shop into a picture file. For each bag the word clones a template onto the
 * screen, fills it from the bag's product and prizes, lets the game run on, then saves the
 * screen's corner at the banner's size. Each banner is destroyed before the next appears, as they
 * share that corner.
 */
namespace Desktop;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;

/// <summary>Shoots the banners of a shop's bags with the game's own renderer.</summary>
static class BagBannerWords
{
    /// <summary>"bagbanners FOLDER INK": FOLDER/banner1.png and so on, each with its bag, its size and its best items.</summary>
    [Word("bagbanners")]
    static void BagBanners(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var folder, var inkText] || !Color.TryParse("#" + inkText, out var ink))
            throw new InvalidOperationException("It takes a bag shop's folder and a colour as RRGGBB");

        // The folder's last part doubles as the shop's key: "out/starbag" looks up "starbag".
        var content = drive.World.Content;
        foreach (var (index, bag) in content.Get<BagShop>(Path.GetFileName(folder)).Bags.Index())
        {
            var banner = BannerWords.Show(drive, "showcase/BagBanner");
            Fill(banner, bag, ink, id => BannerWords.LooksWellAlone(content.Items[id]));
            // Fill starts its textures and thumbnails without waiting, so the game must run before
            // the shot.
            drive.Phone.Run(2);
            BannerWords.Shoot(drive, Path.Combine(folder, $"banner{index + 1}.png"), banner.Rect.Size);
            banner.Destroy();
        }
    }

    static void Fill(Box banner, Bag bag, Color ink, Func<string, bool> looksWell)
    {
        var product = bag.Product;
        banner.Find("ground")!.Get<Image>()!.Color = ink;
        banner.Find("bag")!.Get<Q7RawImage>()!.SetTextureAsync(product.ThumbUrl, setNativeSize: false);
        banner.Find("title")!.Get<Label>()!.Text = product.LuckyBagName;
        banner.Find("size/text")!.Get<Label>()!.Text = $"{product.ItemNum}点入り";
        banner.Find("bonus")!.Active = bag.Bonus.Count > 0;

        var drawn = bag.Prizes.SelectMany(prize => prize.Reward.ItemList).Where(item => looksWell(item.ItemId));
        // Guaranteed items come first and the first of equal IDs stays, so an item that can also
        // be drawn fills one slot, as a guaranteed one.
        var items = product.MustGetItemList.Concat(drawn).DistinctBy(item => item.ItemId);
        // Zip ends with the shorter side: with 8 slots and 5 items, three slots keep the
        // template's look.
        foreach (var (slot, item) in banner.Find("items")!.Children.Zip(items))
        {
            slot.Below<Q7Image>()[0].SetItemThumbnailAsync(IconSize.L, item.ItemId, setNativeSize: false, variant: "");
            slot.Find("certain")!.Active = product.MustGetItemList.Contains(item);
        }
    }
}
