/*
 * Checks the small item widgets without the screens around them: the common icon, the reward cell
 * and the icon drawn in the world. Widgets come from built-in templates through Make or are put
 * together from a Box and its components. Where pictures matter, Q7Image.SetLoadIconMethod puts a
 * fake loader in place of the real one, and it has to be set before the icon asks for its picture.
 */
namespace Client.Tests.Inventory;

using System.Numerics;
using Client.Tests.Framework;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

public sealed class ItemWidgetTests
{
    [Fact]
    public void A_reused_icon_moves_its_count_inside_once_and_drops_its_former_marks_and_bindings()
    {
        using var phone = Headless.Start();
        var icon = Make<CommonItem>(phone, "UI/Items/CommonItem");
        Property<WishType> first = new(WishType.None), second = new(WishType.Wish);
        icon.Setup("a", ItemCategory.Fashion, ItemRarity.Rare, [], onSelect: null, Size.X160);
        icon.SetOptions(ItemShow.HavingCount, ItemShow.InnerLabel, ItemShow.SelectA, ItemShow.SelectB, ItemShow.HideRarity);
        icon.SetProperties(first);
        // The place of the count after the first setup is kept for comparison. The second setup
        // asks for InnerLabel again, and a shift added on top of the old one would move the tag
        // further.
        var place = ((Box)icon.Node.Search("countTag")!).Shift;
        // SelectA and SelectB together show the part selectBoth; with SelectB alone, as in the
        // second setup, selectB is shown instead.
        Assert.True(Shown("selectBoth"));

        icon.Setup("b", ItemCategory.Fashion, ItemRarity.Rare, [], onSelect: null, Size.X160);
        icon.SetOptions(ItemShow.HavingCount, ItemShow.InnerLabel, ItemShow.SelectB, ItemShow.WishButton);
        icon.SetProperties(second);
        // The icon is bound to second by now, so a change of first must no longer reach it.
        first.Value = WishType.Desire;

        Assert.Equal(place, ((Box)icon.Node.Search("countTag")!).Shift);
        Assert.Equal(160, icon.Box.Rect.Height);
        // The rarity is back because HideRarity was an option of the first setup and must not
        // carry over.
        Assert.Equal(["selectB", "rarity", "wishImage"], new[] { "selectA", "selectB", "selectBoth", "rarity", "wishImage" }.Where(Shown));

        bool Shown(string part) => icon.Node.Search(part)!.Running;
    }

    /// <summary>
    /// The type decides, not the category alone: BreachTicket and FunctionPhotoMaxUp are both
    /// Function items, yet 1200 of them read "x1200" and "1200".
    /// </summary>
    [Theory]
    [InlineData(ItemCategory.Fashion, ItemType.Tops, "x1200")]
    [InlineData(ItemCategory.Badge, ItemType.FruitBadge, "1200")]
    [InlineData(ItemCategory.Function, ItemType.BreachTicket, "x1200")]
    [InlineData(ItemCategory.Function, ItemType.FunctionPhotoMaxUp, "1200")]
    public void A_reward_has_a_cross_before_what_is_counted_in_pieces(ItemCategory category, ItemType type, string expected)
    {
        using var phone = Headless.Start();
        var reward = Make<RewardItem>(phone, "UI/Items/RewardItem");

        reward.Setup("a", ItemRarity.Normal, [], category, type, IconSize.S);
        reward.SetAmount(1200);

        Assert.Equal(expected, reward.Node.Search("label")!.Get<Label>()!.Text);
    }

    [Fact]
    public void A_world_icon_fits_its_second_picture_as_well_as_its_first()
    {
        using var phone = Headless.Start();
        var small = phone.Result(Bundle.Builtin.LoadAsync<Sprite>("kit/tile"));
        var large = phone.Result(Bundle.Builtin.LoadAsync<Sprite>("kit/spot"));
        // Observable.Return delivers its picture on subscription, so both calls below are finished
        // when they return and no time has to run.
        Q7Image.SetLoadIconMethod((_, _, id, _) => Observable.Return(id == "small" ? small : large), _ => ItemCategory.Fashion);
        var box = new Box("icon") { Grow = new Vector2(3) };
        box.Add<WorldSprite>();
        var icon = box.Add<ItemIconSprite>();

        icon.SetItemThumbnailAsync(IconSize.S, "small", setNativeSize: false);
        icon.SetItemThumbnailAsync(IconSize.S, "large", setNativeSize: false);

        // The scale must fit the second picture: 3 / 1.48 is about 2.03, whatever the first
        // picture had left behind.
        Assert.Equal(3, box.Scale.X * 1.48, 0.01);
    }

    [Fact]
    public void Icons_that_go_before_they_were_ever_seen_follow_nothing_any_more()
    {
        using var phone = Headless.Start();
        var pictures = new Signal<Sprite?>();
        var locked = new Signal<bool>();
        Q7Image.SetLoadIconMethod((_, _, _, _) => pictures, _ => ItemCategory.Fashion);
        var template = phone.Result(Bundle.Builtin.LoadAsync<Node>("UI/Items/CommonItem"))!.Get<CommonItem>()!;
        // The screen is inactive from the start, so its children are never shown. Cleaning up must
        // therefore not depend on a widget having been active.
        var screen = new Box("screen") { Active = false };
        var box = new Box("icon", screen);
        box.Add<WorldSprite>();

        box.Add<ItemIconSprite>().SetItemThumbnailAsync(IconSize.S, "a", setNativeSize: false);
        template.Spawn(screen).SetProperties(lockProperty: locked);
        // Both signals must have a listener at this point, or the check after Destroy would prove
        // nothing.
        Assert.True(pictures.Heard && locked.Heard);
        screen.Destroy();

        Assert.False(pictures.Heard || locked.Heard);
    }

    static T Make<T>(Headless phone, string template) where T : Component =>
        phone.Result(Bundle.Builtin.LoadAsync<Node>(template))!.Clone().Get<T>()!;
}
