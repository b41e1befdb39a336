/*
 * Builds avatars from outfits and checks what they wear, how they are coloured and what is left
 * after failures. Most tests use a wardrobe that supplies looks, built items and a phone whose
 * clock runs while a creation is awaited. The damaged download is the exception: it sets up its
 * own host and asset manager. Worn ids are compared in order, so a change in the order of
 * attachment fails here too.
 */
namespace Client.Tests.Avatar;

using Client.Tests.Assets;
using Corvel.Asset;
using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Room;

public sealed class AvorinCreatorTests
{
    static List<string> Worn(Avorin avatar) => [.. avatar.AttachItemList.Select(item => item.itemId)];

    /// <summary>
    /// With only shoes all four defaults come. A front hair takes the place of 0-0-02-F, tops that
    /// of 0-0-05-F, and a one-piece that of both 0-0-05-F and 0-0-06-F.
    /// </summary>
    [Theory]
    [InlineData(ItemType.Shoes, "0-0-02-F 0-0-03-F 0-0-05-F 0-0-06-F worn")]
    [InlineData(ItemType.Onepiece, "0-0-02-F 0-0-03-F worn")]
    [InlineData(ItemType.Tops, "0-0-02-F 0-0-03-F 0-0-06-F worn")]
    [InlineData(ItemType.FrontHair, "0-0-03-F 0-0-05-F 0-0-06-F worn")]
    public void Empty_slots_get_default_hair_and_underwear(ItemType type, string ids)
    {
        var outfit = new Coordinate().Complete();
        outfit.Wearing.PutOn(type, "worn");

        Assert.Equal(ids.Split(' '), AvorinCreator.GetEquipItemIds(outfit));
    }

    [Fact]
    public void Avatars_wear_their_outfits_and_allocate_nothing_while_they_idle()
    {
        using var wardrobe = new Wardrobe();
        Coordinate[] outfits = [wardrobe.Look("acorn"), wardrobe.Look("cherry")];
        outfits[0].PerfumeId = "1033-1-015-CP";
        outfits[1].Color.BodyIndex = 2;
        var avatars = wardrobe.Phone.Await(AvorinCreator.CreateAsync(outfits, parent: null));

        Assert.Equal(outfits.Select(outfit => outfit.Wearing.ToIds()), avatars.Select(Worn));
        Assert.Equal((Rgba)AvorinDef.BodyColorList[0][0], avatars[1].Node.Search("m_F")!.Get<BoneSprite>()!.Recolor.First);

        foreach (var avatar in avatars) avatar.Animation.Play(AnimationType.Idle, loop: true);
        // Ten seconds of idling come first, so that loading and first-time work are over before
        // the garbage of 600 frames is counted. The expected amount is exactly zero.
        wardrobe.Phone.Run(10);
        Assert.Equal(0, wardrobe.Phone.Garbage(frames: 600));
    }

    [Fact]
    public void An_item_that_does_not_exist_is_reported_and_left_out()
    {
        using var wardrobe = new Wardrobe();
        var outfit = wardrobe.Look("acorn");
        // The ids are taken before the missing items are added, since ToIds would list those as
        // well. Both go into the same slot and both must be reported, so that slot holds more than
        // one item.
        var whole = outfit.Wearing.ToIds();
        outfit.Wearing.PutOn(ItemType.AccessoryHead, "7777-7-001-F");
        outfit.Wearing.PutOn(ItemType.AccessoryHead, "1001-1-999-F");

        Assert.Equal(whole, Worn(wardrobe.Create(outfit)));
        Assert.Equal(2, wardrobe.Phone.Errors.Count);
    }

    [Fact]
    public void An_item_whose_bundle_arrives_damaged_is_reported_and_left_out()
    {
        // The first two numbers of the item id below, 7-7, lead to this bundle.
        const string bundle = "fashion/items/7-7";
        using var host = new BundleHost();
        using var phone = new AssetPhone(host.Address);
        host.Offer("v1", bundle);
        // The fault is limited to the item's bundle, so the manifest still loads and the failure
        // comes during the creation of the avatar. That creation must finish with a bare avatar
        // instead of throwing.
        host.Faults[bundle] = Fault.Damaged;
        phone.Await(phone.Assets.LoadManifestAsync());
        AvorinCreator.SetManager(phone.Assets, new SoundLog(), _ => null);

        var avatar = phone.Await(AvorinCreator.CreateAsync(["7-7-001-F"], perfumeId: "", parent: null));

        Assert.Empty(Worn(avatar));
        Assert.Contains(phone.Errors, error => error is { AssetBundle: bundle, Error: ErrorType.DownloadError });
    }

    [Fact]
    public void Built_eyes_with_colours_of_their_own_take_the_set_that_the_look_names()
    {
        using var wardrobe = new Wardrobe();
        var avatar = wardrobe.Create(wardrobe.Look("observatory-dawn"));
        var sets = avatar.FindItem("2003-1-021-F")!.ColorTransFlag!.ColorSpecify;

        // The look names set 1, so both colours must come from the second set of the item and not
        // from the general eye colours.
        Assert.Equal(sets[1][0], avatar.GetCurrentColor(AvorinDef.ColorType.EYE, 0));
        Assert.Equal(sets[1][1], avatar.GetCurrentColor(AvorinDef.ColorType.EYE, 1));
    }

    [Fact]
    public void A_built_hood_puts_its_own_fringe_in_the_hair_s_colour_in_place_of_the_hair()
    {
        using var wardrobe = new Wardrobe();
        var outfit = wardrobe.Look("acorn");
        outfit.Wearing.PutOn(ItemType.AccessoryHead, "1006-1-084-F");
        var avatar = wardrobe.Create(outfit);
        var hair = avatar.GetSpriteMesh("m_FHR", contain: true)!;

        // The hood's fringe is a mesh of its own and has to copy the hair's colour. The hair is
        // only stopped and not removed, which is why detaching the hood can bring it back.
        Assert.Equal(hair.Recolor.First, avatar.GetSpriteMesh("m_H@1006-1-084-F", contain: false)!.Recolor.First);
        Assert.False(hair.Node.Running);

        avatar.DetachItem("1006-1-084-F");
        Assert.True(hair.Node.Running);
    }

    [Fact]
    public void A_built_item_brings_its_clip_and_a_perfume_its_object()
    {
        using var wardrobe = new Wardrobe();
        var outfit = wardrobe.Look("acorn");
        outfit.Wearing.PutOn(ItemType.AccessoryBack, "1006-1-081-F");
        outfit.PerfumeId = "1033-1-015-CP";
        var animation = wardrobe.Create(outfit).Animation;

        animation.Play(AnimationType.Solo1, loop: false);

        // Clip and object load after Play has returned, so each is waited for. The item on the
        // back supplies the clip for Solo1, and the perfume supplies the object.
        wardrobe.Phone.Until(() => animation.CurrentAnimation == "0-0-000_drift");
        wardrobe.Phone.Until(() => animation.FindRuntimeObject("stardust") != null);
        Assert.Empty(wardrobe.Phone.Errors);
    }

    [Fact]
    public void An_avatar_whose_stage_has_gone_meanwhile_leaves_nothing_behind()
    {
        using var wardrobe = new Wardrobe();
        // Counted before the stage exists, so the equality at the end covers the stage as well as
        // anything the creation made.
        var roots = Scenes.Roots.Count;
        var stage = new Node("stage");
        var creating = AvorinCreator.CreateSingleAsync(wardrobe.Look("acorn"), stage);
        // The stage goes while the creation is under way. The task still returns an avatar, and
        // turning or animating it afterwards must do no harm although its node is dead.
        stage.Destroy();
        var avatar = wardrobe.Phone.Await(creating);
        avatar.SetDirection(AvorinDef.Direction.RIGHT_DOWN);
        avatar.Animation.Play(AnimationType.Walk, loop: true);

        Assert.Null(avatar.Live());
        Assert.Equal(roots, Scenes.Roots.Count);
    }

    [Fact]
    public void A_torso_has_no_face_and_takes_a_decoration_once()
    {
        using var wardrobe = new Wardrobe();
        var outfit = wardrobe.Look("acorn");
        var torso = wardrobe.Phone.Await(AvorinCreator.CreateTorsoAsync(outfit, parent: null));
        // SetDecoration returns nothing to await, so the decoration must be loaded beforehand. The
        // second attach must not add another 0-0-04-F.
        wardrobe.Phone.Await(AvorinCreator.PreloadDecorationItemAsync());
        AvorinCreator.SetDecoration(torso, AvorinDecorationType.Bubble, attach: true);
        AvorinCreator.SetDecoration(torso, AvorinDecorationType.Bubble, attach: true);
        // ToFashionIds takes the place of ToIds here, because a torso leaves out the parts of the
        // face.
        Assert.Equal([.. outfit.Wearing.ToFashionIds(), "0-0-04-F"], Worn(torso));

        AvorinCreator.ToggleDecoration(torso, AvorinDecorationType.Bubble);
        Assert.Equal(outfit.Wearing.ToFashionIds(), Worn(torso));
    }
}
