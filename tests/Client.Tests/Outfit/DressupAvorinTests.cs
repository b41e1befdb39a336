/*
 * Taps clothes and face parts on a DressupAvorin and checks that its Coordinate, the outfit as
 * data, agrees with the items attached to the figure. The constructor dresses one avatar in the
 * cherry look for each test. Tap sends an item through UpdateItem and waits for the answer, Shown
 * reads the figure, and AssertShowsWhatANewAvatarWould compares it with the list that
 * AvorinCreator makes from the Coordinate. Tests about downloads call UpdateItem directly, so that
 * they can act before it has finished.
 */
namespace Client.Tests.Outfit;

using Client.Tests.Avatar;
using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An avatar in a dress, which may wear one accessory.</summary>
public sealed class DressupAvorinTests : IDisposable
{
    /// <summary>
    /// The last row holds defaults, which fill in where nothing is worn. They have no entry in
    /// Types, so Master gives null for them.
    /// </summary>
    const string Dress = "1003-1-021-F", Shirt = "1003-1-001-F", Skirt = "1003-1-011-F", Shoes = "1003-1-031-F", Fringe = "1002-1-011-F",
        Eyes = "1001-1-011-F", OtherEyes = "1001-1-012-F", Hat = "1003-1-041-F", Balloons = "1006-1-081-F",
        DefaultFringe = "0-0-02-F", Vest = "0-0-05-F", Pants = "0-0-06-F";

    static readonly Dictionary<string, ItemType> Types = new()
    {
        [Dress] = ItemType.Onepiece,
        [Shirt] = ItemType.Tops,
        [Skirt] = ItemType.Bottoms,
        [Shoes] = ItemType.Shoes,
        [Fringe] = ItemType.FrontHair,
        [Eyes] = ItemType.Eye,
        [OtherEyes] = ItemType.Eye,
        [Hat] = ItemType.AccessoryHead,
        [Balloons] = ItemType.AccessoryBack,
    };

    readonly Wardrobe wardrobe = new();
    readonly Coordinate start;
    readonly DressupAvorin avatar;

    public DressupAvorinTests()
    {
        start = wardrobe.Look("cherry");
        // With Acc at 1, a hat leaves no place for the balloons.
        avatar = new(wardrobe.Create(start), start, new(Makeup: 1, HairAcc: 1, Acc: 1));
    }

    public void Dispose() => wardrobe.Dispose();

    /// <summary>
    /// Gives null for an id outside Types. The undo test also hands this method to
    /// UpdateFullCoordinate as its lookup.
    /// </summary>
    static ClientItemMst? Master(string id) => Types.TryGetValue(id, out var type) ? new() { Id = id, Type = type } : null;

    string Tap(string id, bool inShop = false) => wardrobe.Phone.Await(avatar.UpdateItem(Master(id), inShop));

    List<string> Shown => [.. avatar.Entity.AttachItemList.Select(item => item.itemId)];

    /// <summary>
    /// Catches a figure that drifts from its outfit in the course of small changes. The order of
    /// the items has to match as well.
    /// </summary>
    void AssertShowsWhatANewAvatarWould() => Assert.Equal(AvorinCreator.GetEquipItemIds(avatar.Coordinate), Shown);

    /// <summary>
    /// A tap on a worn item takes it off, a tap on another puts it on. Shirt pushes out the dress,
    /// which leaves no bottoms, so Pants fills in; a second tap on Shirt takes it off, and now both
    /// Vest and Pants are needed. The dress doesn't come back.
    /// </summary>
    [Theory]
    [InlineData(new[] { Shirt }, new[] { Pants }, Shirt)]
    [InlineData(new[] { Skirt }, new[] { Vest }, Skirt)]
    [InlineData(new[] { Dress }, new[] { Vest, Pants }, Shoes)]
    [InlineData(new[] { Shirt, Shirt }, new[] { Vest, Pants }, Shoes)]
    [InlineData(new[] { Skirt, Shirt, Shirt }, new[] { Vest }, Skirt)]
    [InlineData(new[] { Shirt, Skirt, Dress }, new string[0], Dress)]
    [InlineData(new[] { Fringe }, new[] { DefaultFringe }, Dress)]
    [InlineData(new[] { OtherEyes }, new string[0], OtherEyes)]
    public void Items_displace_each_other_and_defaults_fill_the_gaps_below_them_without_being_saved(
        string[] taps, string[] defaults, string newest)
    {
        foreach (var id in taps) Assert.Equal("", Tap(id));

        Assert.Equal(defaults, Shown.Intersect(UserFashionModel.DefaultFashionItem.Values));
        // The last item is one the player wears, even when the tap has just brought in a default.
        Assert.Equal(newest, Shown[^1]);
        Assert.Empty(avatar.Wearing.ToIds().Intersect(UserFashionModel.DefaultFashionItem.Values));
        AssertShowsWhatANewAvatarWould();
    }

    /// <summary>
    /// Outside the shop, worn eyes can't be taken off, and a second accessory finds the one place
    /// filled by the hat. In the shop, a tap on something already worn leaves it on and gives no
    /// message.
    /// </summary>
    [Theory]
    [InlineData(Eyes, false, "目は外せません")]
    [InlineData(Balloons, false, "アクセサリは1個まで装着できます")]
    [InlineData(Eyes, true, "")]
    [InlineData(Fringe, true, "")]
    [InlineData(Dress, true, "")]
    public void Some_taps_change_nothing(string id, bool inShop, string answer)
    {
        Tap(Hat);
        // A copy, so that a change made in place would still show in the comparison.
        var before = avatar.Coordinate.Clone();

        Assert.Equal(answer, Tap(id, inShop));

        Assert.Equal(before, avatar.Coordinate);
        AssertShowsWhatANewAvatarWould();
    }

    [Fact]
    public void Taps_that_overtake_a_download_still_end_in_the_saved_outfit()
    {
        string[] taps = [Balloons, Balloons, Shirt, Dress, Skirt];
        // ToList starts all five changes before any of them is awaited.
        var changes = taps.Select(id => avatar.UpdateItem(Master(id), isShopTrying: false)).ToList();
        // Without a download still running here, the later taps would overtake nothing.
        Assert.False(changes[0].IsCompleted);

        wardrobe.Phone.Await(Task.WhenAll(changes));

        // Balloons went on and off again. Shirt, Dress and Skirt then displace one another in
        // turn, so the outfit ends with Skirt.
        Assert.DoesNotContain(Balloons, Shown);
        AssertShowsWhatANewAvatarWould();
    }

    [Fact]
    public void An_avatar_disposed_during_a_download_leaves_nothing_behind()
    {
        var change = avatar.UpdateItem(Master(Balloons), isShopTrying: false);

        // The change must still come to an end after this, but what it downloaded may not remain
        // in a scene, not even asleep.
        avatar.Dispose();
        wardrobe.Phone.Await(change);

        Assert.Empty(Scenes.Roots.SelectMany(root => root.Below<Drawable>(sleeping: true)));
    }

    [Fact]
    public void Undo_brings_back_clothes_face_colours_and_height()
    {
        var iris = avatar.Entity.GetCurrentColor(AvorinDef.ColorType.EYE, 0);
        avatar.PushHistory();
        Tap(Skirt);
        Tap(OtherEyes);
        avatar.SetColorIndex(ItemType.Eye, 3);
        avatar.SetPartsPosition(ItemType.Eye, 2, -3, 0.5f);
        avatar.SetBodyScale(1);
        // 2 and -3 come out as 1 and -1: a position is cut to the ends of its range, while the
        // scale of 0.5 fits.
        Assert.Equal(new FaceAdjustItem { PositionX = 1, PositionY = -1, Scale = 0.5f }, avatar.FaceAdjust.Eye);
        // Proves that the colour did change, or its return at the end would mean nothing.
        Assert.NotEqual(iris, avatar.Entity.GetCurrentColor(AvorinDef.ColorType.EYE, 0));

        wardrobe.Phone.Await(
            avatar.UpdateFullCoordinate(avatar.PopHistory()!, avatar.Entity.Personality, Master, shouldUpdateFashion: true));

        // Sorted on both sides: the same items have to be back, in whatever order they were put
        // on.
        Assert.Equal(start.Wearing.ToIds().Order(), Shown.Order());
        Assert.Equal(start.FaceAdjust.Eye, avatar.FaceAdjust.Eye);
        Assert.Equal(0, avatar.GetBodyScale());
        Assert.Equal(iris, avatar.Entity.GetCurrentColor(AvorinDef.ColorType.EYE, 0));
        AssertShowsWhatANewAvatarWould();
    }

    /// <summary>
    /// A missing BodyAdjust reads as height 0, and it has to exist by the time 0.5 is stored in it.
    /// </summary>
    [Fact]
    public void An_outfit_without_a_height_has_the_default_one_and_can_be_given_another()
    {
        start.BodyAdjust = null;
        using var plain = new DressupAvorin(wardrobe.Create(start), start, new(Makeup: 1, HairAcc: 1, Acc: 1));
        Assert.Equal(0, plain.GetBodyScale());

        plain.SetBodyScale(0.5f);

        Assert.Equal(0.5f, plain.Coordinate.BodyAdjust.Scale);
    }

    /// <summary>
    /// The clothes come from the acorn look, and the face ids must remain those of cherry.
    /// </summary>
    [Fact]
    public void Saved_clothes_leave_the_face_alone()
    {
        var saved = wardrobe.Look("acorn").Wearing;
        saved.Tops.Id = "";

        wardrobe.Phone.Await(avatar.UpdateFashionCoordinate(saved));

        Assert.Equal(start.Wearing.ToFaceItemIds(), avatar.Wearing.ToFaceItemIds());
        AssertShowsWhatANewAvatarWould();
    }

    /// <summary>
    /// Eleven outfits with the cheek colours 0 to 10 are pushed, so the oldest, 0, falls out. The
    /// eleventh pop finds nothing and gives null.
    /// </summary>
    [Fact]
    public void The_history_keeps_the_last_ten_outfits()
    {
        for (var i = 0; i < 11; i++)
        {
            avatar.SetColorIndex(ItemType.Cheek, i);
            avatar.PushHistory();
        }
        Assert.Equal(10, avatar.UndoCountNotice.CurrentValue);

        // The query is lazy: the pops happen while the assertion below reads it.
        var popped = Enumerable.Range(0, 11).Select(_ => avatar.PopHistory()?.Color.CheekIndex);

        Assert.Equal([10, 9, 8, 7, 6, 5, 4, 3, 2, 1, null], popped);
    }

    [Fact]
    public void A_part_with_its_own_colours_keeps_its_choice_apart_from_the_palette()
    {
        var outfit = start.Clone();
        outfit.Wearing.Cheek.Id = "freckles";
        // An index of -1 is read back as 0, the first colour.
        outfit.ExpandColor.CheekIndex = -1;
        var figure = wardrobe.Create(start);
        // The part brings two colours of its own in ColorTransFlag. It is attached by hand, since
        // the figure itself was made from the unchanged start.
        figure.AttachItem(new(wardrobe.Phone.Load<Node>("""
            <Node name="freckles">
              <ColorTransFlag> <colorSpecify colors="#FF0000"/> <colorSpecify colors="#0000FF"/> </ColorTransFlag>
              <Node name="b_CK@freckles"/>
            </Node>
            """).Clone(), "freckles"));
        using var freckled = new DressupAvorin(figure, outfit, new(1, 1, 1));
        Assert.Equal(0, freckled.GetColorIndex(ItemType.Cheek));

        freckled.SetColorIndex(ItemType.Cheek, 1);

        // The choice goes to ExpandColorInfo, and the palette's ColorInfo stays as it was. Index 1
        // is the part's second colour, #0000FF, which is (0, 0, 1).
        Assert.Equal(1, freckled.ExpandColorInfo.CheekIndex);
        Assert.Equal(start.Color, freckled.ColorInfo);
        Assert.Equal(new Color(0, 0, 1), figure.GetCurrentColor(AvorinDef.ColorType.CHEEK, 0));
    }
}
