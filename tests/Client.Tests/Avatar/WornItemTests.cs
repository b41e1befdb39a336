/*
 * Checks what an avatar shows, and at which depth, as items are put on, taken away and brought
 * back. Each test has its own Stage, whose Wear builds an item from flags and mesh names and
 * attaches it at once, so the order of the Wear calls matters. PushItem takes an item away for a
 * while, PopItem brings it back and DetachItem removes it from the avatar. Results are read from
 * AttachItemList, from the nodes and through Shows, which answers false for a hidden mesh and for
 * one that is not there.
 */
namespace Client.Tests.Avatar;

using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Avatar.AvorinDef;

public sealed class WornItemTests
{
    static string Worn(Stage stage) => string.Join(' ', stage.Avatar.AttachItemList.Select(item => item.itemId));

    /// <summary>
    /// Each word serves as both id and flag. In the second case k_TOP removes k_OP but leaves
    /// k_SHOE; in the third the second k_HR replaces the first and leaves k_uHR; k_ACC and k_OUTER
    /// may be worn twice.
    /// </summary>
    [Theory]
    [InlineData("k_TOP k_BTM k_OP", "k_OP")]
    [InlineData("k_OP k_SHOE k_TOP", "k_SHOE k_TOP")]
    [InlineData("k_HR k_uHR k_HR", "k_uHR k_HR")]
    [InlineData("k_ACC k_ACC k_OUTER k_OUTER", "k_ACC k_ACC k_OUTER k_OUTER")]
    public void An_item_replaces_those_that_it_excludes(string kinds, string left)
    {
        using var stage = new Stage();
        foreach (var kind in kinds.Split(' ')) stage.Wear(kind, kind);

        Assert.Equal(left, Worn(stage));
        // Wear names its bone nodes "b_B@" and the id, so counting the names with "@" shows that
        // the nodes of replaced items have left the bone too.
        Assert.Equal(left.Split(' ').Length, stage["b_B"].Children.Count(node => node.Name.Contains('@')));
    }

    [Fact]
    public void An_item_that_fits_no_bone_is_destroyed()
    {
        using var stage = new Stage();

        Assert.Null(stage.Wear("tail", bone: "b_Tail").RootObject.Live());
        Assert.Equal("", Worn(stage));
    }

    /// <summary>
    /// A smaller depth lies further in front. The bone, the suffix after its "@" and the flags all
    /// count: k_ACC gives -0.18005 on b_H and -0.03005 on b_H@s_CK, while k_uHR gives 0.9 on b_H
    /// and -0.7 on b_uH.
    /// </summary>
    [Theory]
    [InlineData("b_B", "k_OUTER", -0.06005f)]
    [InlineData("b_B@s_BCL", "k_TOP, k_PRI_INNER", 0.57995f)]
    [InlineData("b_Frame@s_EXT_uBF", "k_ACC", 0.71995f)]
    [InlineData("b_H", "k_HR", -0.1f)]
    [InlineData("b_H", "k_uHR", 0.9f)]
    [InlineData("b_H", "k_ACC", -0.18005f)]
    [InlineData("b_H@s_CK", "k_ACC", -0.03005f)]
    [InlineData("b_uH", "k_uHR", -0.7f)]
    [InlineData("b_ALB@s_ALT", "k_TOP", 0.05995f)]
    [InlineData("b_EYE_L", "k_ACC", -0.00005f)]
    [InlineData("b_EYE_L", "", 0)]
    public void Depth_follows_from_bone_kind_and_priority(string bone, string flags, float depth)
    {
        using var stage = new Stage();
        var node = stage.Wear("item", flags, bone: bone).AttachList.Single();

        // The part before "@" names the bone that the node hangs on; the suffix is no part of that
        // name.
        Assert.Equal(bone.Split('@')[0], node.Parent!.Name);
        Assert.Equal(depth, node.Position.Z, 1e-6f);
    }

    [Fact]
    public void What_is_put_on_later_lies_in_front_also_after_something_came_off()
    {
        using var stage = new Stage();
        stage.Wear("first");
        stage.Wear("second");
        var third = stage.Wear("third").AttachList[0];
        stage.Avatar.DetachItem("first");

        // Depth must not follow from the number of items worn: after the removal the fourth would
        // be number three again and lie level with the third.
        Assert.True(stage.Wear("fourth").AttachList[0].Position.Z < third.Position.Z);
    }

    [Fact]
    public void A_part_stays_hidden_while_any_visible_item_hides_it()
    {
        using var stage = new Stage();
        var boots = stage.Wear("boots", "k_HIDE_LL");
        var suit = stage.Wear("suit", "k_HIDE_LL");
        stage.Avatar.PushItem(boots);
        // The suit still hides the part, although the boots are away.
        Assert.False(stage.Shows("m_LL"));

        stage.Avatar.PushItem(suit);
        // Pushes are counted: after two pushes and one pop the suit is still away, so nothing
        // hides the part.
        stage.Avatar.PushItem(suit);
        stage.Avatar.PopItem(suit);
        Assert.True(stage.Shows("m_LL"));

        // The boots come off while they are pushed, which must not disturb the count of what the
        // suit hides once its second pop brings it back.
        stage.Avatar.DetachItem(boots);
        stage.Avatar.PopItem(suit);
        Assert.False(stage.Shows("m_LL"));
    }

    [Fact]
    public void An_item_that_makes_way_while_it_is_taken_away_covers_the_same_when_it_is_back()
    {
        using var stage = new Stage();
        var glove = stage.Wear("glove", "k_HIDE_ALB");
        stage.Avatar.PushItem(glove);
        // Two reasons for being away overlap. The pop ends the first and the zero ends the second,
        // and then the glove must hide its part again.
        glove.SetForcePush(1);
        stage.Avatar.PopItem(glove);
        glove.SetForcePush(0);

        Assert.False(stage.Shows("m_ALB"));
    }

    [Theory]
    [InlineData("k_HIDE_HF", "m_FHR@hair m_FHR-plait@hair")]
    [InlineData("k_HIDE_HB", "m_FuHR@hair")]
    [InlineData("k_HIDE_EA", "m_EAL")]
    [InlineData("k_HIDE_MT", "m_MT_01")]
    [InlineData("k_HIDE_H", "m_F m_NS@face m_MT_01 m_EAL")]
    public void A_flag_hides_its_parts_of_items_put_on_before_and_after(string flag, string hidden)
    {
        // The expected names have to follow this order, because the comparison below goes by
        // sequence.
        const string All = "m_FHR@hair m_FHR-plait@hair m_FuHR@hair m_F m_NS@face m_F@paint m_MT_01 m_EAL m_H@hat";
        using var stage = new Stage();
        stage.Wear("hair", "k_HR", "m_FHR@hair m_FHR-plait@hair m_FuHR@hair");
        stage.Wear("paint", "k_ACC", "m_F@paint");
        // The hat is put on between the hair and the face, so its flag must reach back to worn
        // items and forward to later ones.
        stage.Wear("hat", "k_ACC, " + flag, "m_H@hat");
        stage.Wear("face", meshes: "m_F m_NS@face");
        stage.Wear("mouth", meshes: "m_MT_01");
        Assert.Equal(hidden.Split(' '), All.Split(' ').Where(mesh => !stage.Shows(mesh)));

        stage.Avatar.DetachItem("hat");
        // The hat's own mesh went with it and so counts as not shown; all else must be back.
        Assert.Equal(["m_H@hat"], All.Split(' ').Where(mesh => !stage.Shows(mesh)));
    }

    [Fact]
    public void Piled_up_hair_is_worn_low_under_a_hat_and_not_at_all_under_a_hood()
    {
        using var stage = new Stage();
        // The hair brings two forms of the same bun, of which at most one may show: k_HAT swaps
        // them and k_HIDE_HB hides both, even with the hat still on.
        stage.Wear("hair", "k_uHR", "m_FuHR-bun_bare@hair m_FuHR-bun_tucked@hair");
        Assert.Equal((true, false), Bun());

        var hat = stage.Wear("hat", "k_ACC, k_HAT");
        Assert.Equal((false, true), Bun());

        stage.Avatar.PushItem(hat);
        Assert.Equal((true, false), Bun());

        stage.Avatar.PopItem(hat);
        stage.Wear("hood", "k_ACC, k_HIDE_HB");
        Assert.Equal((false, false), Bun());

        (bool Bare, bool Hat) Bun() => (stage.Shows("m_FuHR-bun_bare@hair"), stage.Shows("m_FuHR-bun_tucked@hair"));
    }

    [Fact]
    public void A_hood_hides_the_hat_below_it_but_none_on_top_of_it()
    {
        using var stage = new Stage();
        // Stage reads the item type from the part of the id before "#". The hood hides the cap put
        // on before it, but neither the glasses nor the later bow.
        stage.Wear("AccessoryHead#cap", "k_ACC, k_HAT", "m_H@cap");
        stage.Wear("AccessoryFace#glasses", "k_ACC", "m_H@glasses");
        var hood = stage.Wear("AccessoryHead#hood", "k_ACC, k_HIDE_HF", "m_H@hood");
        stage.Wear("AccessoryHair#bow", "k_ACC", "m_H@bow");
        Assert.Equal((false, true, true), (stage.Shows("m_H@cap"), stage.Shows("m_H@glasses"), stage.Shows("m_H@bow")));

        // The new order puts the bow below the hood and the cap above it, so the two change roles.
        stage.Avatar.Arrange(["AccessoryHair#bow", "AccessoryHead#hood", "AccessoryHead#cap"]);
        Assert.Equal((true, false), (stage.Shows("m_H@cap"), stage.Shows("m_H@bow")));

        stage.Avatar.PushItem(hood);
        Assert.True(stage.Shows("m_H@bow"));
    }

    [Fact]
    public void A_hidden_avatar_shows_nothing_until_it_is_shown_once()
    {
        using var stage = new Stage();
        stage.Wear("shirt", meshes: "m_shirt");
        stage.Avatar.SetSafeActive(false);
        // Hiding is a state and not a count, unlike PushItem: two calls are undone by one. The
        // dust put on in between must stay unseen until then.
        stage.Avatar.SetSafeActive(false);
        stage.Wear("dust", meshes: "m_dust");
        Assert.Empty(stage.Avatar.Node.Below<Drawable>());

        stage.Avatar.SetSafeActive(true);
        Assert.All(["m_B", "m_shirt", "m_dust"], mesh => Assert.True(stage.Shows(mesh)));
    }

    [Fact]
    public void Underwear_makes_way_for_clothes_that_say_so_even_on_a_hidden_avatar()
    {
        using var stage = new Stage();
        stage.Wear("vest", "k_PRI_UW", "m_vest");
        stage.Avatar.SetSafeActive(false);
        // Nothing worn carries the flag yet. The call must not bring the vest into view on the
        // hidden avatar.
        stage.Avatar.HideTargetItem("vest", FashionFlag.FlagType.k_HIDE_UNDER_WEAR_TOP);
        Assert.False(stage.Shows("m_vest"));

        stage.Wear("swimsuit", "k_OP, k_HIDE_UNDER_WEAR_TOP");
        stage.Avatar.HideTargetItem("vest", FashionFlag.FlagType.k_HIDE_UNDER_WEAR_TOP);
        // With the swimsuit on, the same call takes the vest off the list and does not merely hide
        // it.
        Assert.Equal("swimsuit", Worn(stage));
    }

    [Fact]
    public void Care_takes_accessories_away_except_the_locked_ones()
    {
        using var stage = new Stage();
        foreach (var id in new[] { "AccessoryHair#pin", "AccessoryHead#hat", "AccessoryHead#crown" }) stage.Wear(id, "k_ACC");
        stage.Wear("Tops#shirt", "k_TOP");
        var lockedKinds = new Dictionary<AllLockType, bool> { [AllLockType.AccessoryHair] = true };
        // The pin is locked through its kind and the crown through its id, and the shirt is no
        // accessory, so the hat alone is left to be pushed.
        stage.Avatar.Render.SetEquipLockSetting(lockedKinds, ["AccessoryHead#crown"]);

        stage.Avatar.HideEquipLockItems(hide: true, [AvorinItemType.ACCESSORY]);
        Assert.Equal("AccessoryHead#hat", stage.Avatar.AttachItemList.Single(item => item.Pushed).itemId);

        stage.Avatar.HideEquipLockItems(hide: false, [AvorinItemType.ACCESSORY]);
        Assert.DoesNotContain(stage.Avatar.AttachItemList, item => item.Pushed);
    }

    [Fact]
    public void Facing_right_mirrors_the_avatar_but_keeps_what_is_in_front()
    {
        using var stage = new Stage();
        const string Shifted = "<RightDirectionParam name='b_H@badge' isRightDirection='true' positionX='0.5'/>";
        var badge = stage.Wear("badge", more: Shifted).AttachList[0];
        var hand = stage["b_ALB"].WorldPosition;

        // Mirroring turns X round but must keep Z, or what lies in front would move behind. The
        // badge's own shift of 0.5 holds while the avatar faces right.
        stage.Avatar.SetDirection(Direction.RIGHT_UP);
        Assert.Equal(-hand.X, stage["b_ALB"].WorldPosition.X, 1e-5f);
        Assert.Equal(hand.Z, stage["b_ALB"].WorldPosition.Z, 1e-5f);
        Assert.Equal(0.5f, badge.Position.X);

        stage.Avatar.SetDirection(Direction.LEFT_DOWN);
        Assert.Equal(0, badge.Position.X);
    }

    [Fact]
    public void Back_accessories_lie_behind_the_avatar_unless_its_order_is_forced()
    {
        using var stage = new Stage();
        stage.Wear("AccessoryBack#old", meshes: "m_old");
        stage.Wear("AccessoryBack#new", meshes: "m_new");
        stage.Wear("aura", more: "<WorldSprite name='m_aura'><OriginalOrder/></WorldSprite>");
        int[] Orders() => [.. "m_old m_new m_B m_aura".Split(' ').Select(mesh => stage[mesh].Get<Drawable>()!.Order)];

        stage.Avatar.Render.SetOffset(2);
        stage.Avatar.Render.UpdateOrder(100);
        // The body gets 100 + 2 = 102, and the back items lie below 100 with the newer one in
        // front.
        Assert.Equal([98, 99, 102, 102], Orders());

        stage.Avatar.Render.UpdateOrder(10);
        // The least order of 30, set in Stage, lifts 12 to 30, except for the aura with its
        // OriginalOrder.
        Assert.Equal([30, 30, 30, 12], Orders());

        stage.Avatar.Render.UpdateOrderForce("Front", 7);
        // A forced order skips the offset, the least order and the place behind the body.
        Assert.Equal([7, 7, 7, 7], Orders());
        Assert.Equal("Front", stage["m_old"].Get<Drawable>()!.SortLayer);
    }

    [Fact]
    public void A_second_flash_first_restores_what_the_first_lit()
    {
        using var stage = new Stage();
        AvorinItem hat = stage.Wear("hat", meshes: "m_hat"), bag = stage.Wear("bag", meshes: "m_bag");
        stage.Avatar.Emmit([hat.RootObject]);
        stage.Run(0.1);
        Assert.True(hat.Meshes[0] is { BlendType: 1, Color.R: > 0.6f });

        stage.Avatar.Emmit([bag.RootObject]);
        // The hat must be restored within the call itself, as no frame passes between the second
        // flash and this check.
        Assert.True(hat.Meshes[0] is { BlendType: 0, Color.R: 1 });
        stage.Run(0.3);
        Assert.True(bag.Meshes[0] is { BlendType: 0, Color.R: 1 });
    }
}
