/*
 * Puts items on and takes them off a Wearing message and checks the order in which it lists them.
 * Worn items carry an Order number by which ToIds sorts, and a new item has to get the highest.
 * Face parts, hair and some clothes have a single place each, while inners, outers, skins and
 * accessories are lists.
 */
namespace Client.Tests.Outfit;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

public sealed class WearingTests
{
    /// <summary>
    /// Message fields are null until they are set, so the single places get empty items here. The
    /// repeated fields start as empty lists and need nothing.
    /// </summary>
    readonly Wearing worn = new()
    {
        Shape = new(),
        Eye = new(),
        Eyebrow = new(),
        Nose = new(),
        Mouth = new(),
        Cheek = new(),
        FrontHair = new(),
        BackHair = new(),
        Tops = new(),
        Bottoms = new(),
        Onepiece = new(),
        Shoes = new(),
    };

    /// <summary>
    /// Types may share a field, as AccessoryHead and AccessoryBack do. The field is looked up by
    /// its proto name, so an item stored in the wrong place is noticed.
    /// </summary>
    [Theory]
    [InlineData("shape", ItemType.Face)]
    [InlineData("eye", ItemType.Eye)]
    [InlineData("eyebrow", ItemType.EyeBrow)]
    [InlineData("nose", ItemType.Nose)]
    [InlineData("mouth", ItemType.Mouth)]
    [InlineData("cheek", ItemType.Cheek)]
    [InlineData("front_hair", ItemType.FrontHair)]
    [InlineData("back_hair", ItemType.BackHair)]
    [InlineData("tops", ItemType.Tops)]
    [InlineData("bottoms", ItemType.Bottoms)]
    [InlineData("onepiece", ItemType.Onepiece)]
    [InlineData("shoes", ItemType.Shoes)]
    [InlineData("inners", ItemType.Inner)]
    [InlineData("outers", ItemType.Outer)]
    [InlineData("hair_accessories", ItemType.AccessoryHair)]
    [InlineData("accessories", ItemType.AccessoryHead)]
    [InlineData("accessories", ItemType.AccessoryBack)]
    [InlineData("skins", ItemType.AccessorySkin)]
    [InlineData("skins", ItemType.AccessoryEyemask)]
    public void Each_type_is_put_on_and_taken_off_at_its_place(string field, ItemType type)
    {
        worn.PutOn(type, "item");
        Assert.Contains("item", Wearing.Descriptor.FindFieldByName(field).Accessor.GetValue(worn).ToString());

        worn.TakeOff(type, "item");
        Assert.Empty(worn.ToIds());
    }

    /// <summary>
    /// Perfume has no place and is ignored. The second top replaces the first and goes to the end,
    /// and the numbers close up: eye 1, inner 2, top 3.
    /// </summary>
    [Fact]
    public void What_is_put_on_last_comes_last_and_the_numbers_have_no_gaps()
    {
        worn.PutOn(ItemType.Tops, "old top");
        worn.PutOn(ItemType.Eye, "eye");
        worn.PutOn(ItemType.Inner, "inner");
        worn.PutOn(ItemType.Perfume, "perfume");
        worn.PutOn(ItemType.Tops, "top");

        Assert.Equal(["eye", "inner", "top"], worn.ToIds());
        Assert.Equal(["inner", "top"], worn.ToFashionIds());
        Assert.Equal([1, 2, 3], worn.ToIds().Select(id => worn.GetEquipped(id)!.Order));
    }

    /// <summary>
    /// With a and b gone, c still has number 3. A number taken from the count would be 2 and list
    /// the top before c.
    /// </summary>
    [Fact]
    public void Gaps_left_by_stripped_items_dont_push_a_new_item_under_older_ones()
    {
        foreach (var id in new[] { "a", "b", "c" }) worn.PutOn(ItemType.Outer, id);
        worn.TakeFashionOff("a");
        worn.TakeFashionOff("b");

        worn.PutOn(ItemType.Tops, "top");

        Assert.Equal(["c", "top"], worn.ToIds());
    }

    /// <summary>
    /// Items added directly have no Order, so a fixed order of the places decides. Adding them from
    /// the outside inwards shows that the order of adding doesn't count.
    /// </summary>
    [Fact]
    public void Unnumbered_items_are_listed_from_the_face_outwards()
    {
        worn.Accessories.Add(new WearingItem { Id = "hat" });
        worn.Skins.Add(new WearingItem { Id = "blush" });
        worn.Shoes.Id = "shoes";
        worn.BackHair.Id = "hair";
        worn.Nose.Id = "nose";

        Assert.Equal(["nose", "hair", "shoes", "blush", "hat"], worn.ToIds());
        Assert.Equal(["shoes", "blush", "hat"], worn.ToFashionItemIdsWithoutHair());
        Assert.Equal(["nose"], worn.ToFaceItemIds());
    }

    /// <summary>
    /// The coat is an outer, so asking for it among the inners gives false and leaves it on.
    /// </summary>
    [Fact]
    public void A_layer_is_only_taken_from_the_list_of_its_type()
    {
        worn.PutOn(ItemType.Outer, "coat");

        Assert.False(worn.TakeOffLayering(ItemType.Inner, "coat"));
        Assert.Equal(1, worn.GetLayeringCount(ItemType.Outer));
    }
}
