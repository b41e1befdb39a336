/*
 * Renders avatars into textures and checks pixels, poses and callbacks. A shared wardrobe supplies
 * the looks and the clock, and a shared renderer draws 120 by 120 pixels; tests that need a second
 * view or a thumbnail make their own. Creation is awaited by running the phone, and reading the
 * texture then gives the picture of that moment. Pixel positions follow from the view: a size of 6
 * is half its height, so 12 units fill 120 pixels and one unit is 10 pixels.
 */
namespace Client.Tests.Avatar;

using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

public sealed class RenderingTests : IDisposable
{
    readonly Wardrobe wardrobe = new();
    readonly AvorinRawRenderer renderer = new(orthographicSize: 6, new(120, 120), clipPlane: 10);

    public void Dispose()
    {
        // The renderer goes first, while the phone that its avatars run on still exists.
        renderer.Dispose();
        wardrobe.Dispose();
    }

    static AvatarLayout At(float x, AvatarAnimationPreset? preset = null) =>
        new(active: true, new(x, -3), scale: 1, AvorinDef.Direction.LEFT_DOWN) { Animation = preset };

    /// <summary>
    /// Pixels lie row by row, and row 0 is the top of the picture.
    /// </summary>
    static byte Alpha(Texture picture, int x, int y) => picture.Pixels[y * picture.Width + x].A;

    Avorin[] Create(params AvatarLayout[] layouts) =>
        wardrobe.Phone.Await(renderer.CreateAsync([wardrobe.Look("cherry"), wardrobe.Look("acorn")], layouts))!;

    PelorinThumbnailCreator Thumbnail(string look, bool isTorso = false, bool near = false) =>
        new(wardrobe.Look(look), 70, 70, isTorso, near);

    [Fact]
    public void A_renderer_shows_its_own_avatars_at_their_places_and_no_others()
    {
        using var other = new AvorinRawRenderer(orthographicSize: 6, new(120, 120), clipPlane: 10);
        wardrobe.Phone.Await(other.CreateAsync(wardrobe.Look("acorn"), At(3)));

        // Two looks are offered but only one layout, so one avatar is made.
        Assert.Single(Create(At(-3)));

        var picture = renderer.Texture.Read();
        // x = -3 falls on pixel 60 - 30 = 30. The other renderer's avatar at 3 would fall on 90,
        // which must stay clear.
        Assert.Equal(255, Alpha(picture, 30, 60));
        Assert.Equal(0, Alpha(picture, 60, 30));
        Assert.Equal(0, Alpha(picture, 90, 60));
    }

    [Fact]
    public void Disposing_during_the_building_leaves_no_avatar_behind()
    {
        var thumbnail = Thumbnail("cherry");
        var picture = thumbnail.CreateTextureAsync();
        var avatar = renderer.CreateAsync(wardrobe.Look("acorn"), At(0));

        // Neither creation has been awaited, so both are disposed of half-way and must give null
        // rather than throw. The renderer is disposed of again after the test, so a second call
        // must be harmless.
        thumbnail.Dispose();
        renderer.Dispose();

        Assert.Null(wardrobe.Phone.Await(picture));
        Assert.Null(wardrobe.Phone.Await(avatar));
        // Sleeping nodes are searched as well, so an avatar that was merely hidden would be found.
        Assert.Empty(Scenes.Roots.SelectMany(root => root.Below<Drawable>(sleeping: true)));
    }

    [Theory]
    [InlineData(false, AnimationType.Idle)]
    [InlineData(true, AnimationType.Refuse)]
    public void A_preset_plays_its_types_in_turn_and_then_idles_or_begins_again(bool loop, AnimationType third)
    {
        var animation = Create(At(0, new(loop, isRandom: false, AnimationType.Refuse, AnimationType.Reaction)))[0].Animation;

        renderer.Play();

        // The waits run one after another, so the order counts: Refuse, Reaction, then Idle, or
        // Refuse again when the preset loops.
        foreach (var type in new[] { AnimationType.Refuse, AnimationType.Reaction, third })
            wardrobe.Phone.Until(() => animation.CurrentAnimation == animation.GetAnimationPath(type), seconds: 5);
    }

    /// <summary>
    /// A type without a clip ends at once, so a loop over nothing else would never pause. Idle has
    /// to take over.
    /// </summary>
    [Fact]
    public void A_looping_preset_without_any_clip_idles()
    {
        var animation = Create(At(0, new(isLoop: true, isRandom: false, AnimationType.None)))[0].Animation;

        renderer.Play();
        wardrobe.Phone.Run(1);

        Assert.Equal(animation.GetAnimationPath(AnimationType.Idle), animation.CurrentAnimation);
    }

    [Fact]
    public void An_animation_of_both_avatars_calls_back_once()
    {
        Create(At(-2), At(2));
        var calls = 0;

        // Two avatars finish the same animation, but the caller is told only once for both.
        renderer.PlayAnimation(AnimationType.Refuse, loop: false, () => calls++);
        wardrobe.Phone.Run(5);

        Assert.Equal(1, calls);
    }

    [Fact]
    public void A_frozen_pose_holds_its_moment_until_it_is_released()
    {
        var avatar = Create(At(-2), At(2))[0];
        var refuse = avatar.Animation.GetAnimationPath(AnimationType.Refuse);

        renderer.PlayPauseAnimation(AnimationType.Refuse, AnimationType.Reaction, normalizeTime: 0.3f);
        wardrobe.Phone.Until(() => avatar.Animation.CurrentAnimation == refuse);
        // A short run lets the pose settle before it is recorded. Five seconds later it must be
        // exactly the same.
        wardrobe.Phone.Run(0.1);
        var frozen = Pose();
        wardrobe.Phone.Run(5);
        Assert.Equal(frozen, Pose());

        // The clip stays the same and only the moment changes from 0.3 to 0, so a repeated call
        // must pose the avatars anew.
        renderer.PlayPauseAnimation(AnimationType.Refuse, AnimationType.Reaction, normalizeTime: 0);
        wardrobe.Phone.Run(0.1);
        Assert.NotEqual(frozen, Pose());

        renderer.UnpauseAnimation();
        wardrobe.Phone.Until(() => avatar.Animation.CurrentAnimation != refuse, seconds: 5);

        // A point one unit along the bone's x axis is taken instead of its origin, so that a turn
        // of the bone shows as well as a move.
        Vector3[] Pose() => [.. new[] { "b_H", "b_VF", "b_ALB" }.Select(bone => avatar.Node.Search(bone)!.ToWorld(Vector3.UnitX))];
    }

    [Fact]
    public void A_tween_zooms_in_from_nothing_and_brings_both_avatars_to_their_places()
    {
        // At size 0 the view has no extent, and both avatars start in the middle. The tween must
        // cope with that and end with them at pixels 30 and 90 and nothing between.
        using var closed = new AvorinRawRenderer(orthographicSize: 0, new(120, 120), clipPlane: 10);
        wardrobe.Phone.Await(closed.CreateAsync([wardrobe.Look("cherry"), wardrobe.Look("acorn")], [At(0), At(0)]));
        var calls = 0;

        closed.TweenPosition(orthographicSize: 6, new(-3, -3), new(3, -3), duration: 0.5f, () => calls++);
        wardrobe.Phone.Run(1);

        var picture = closed.Texture.Read();
        Assert.Equal(1, calls);
        Assert.Equal([255, 0, 255], new[] { 30, 60, 90 }.Select(x => (int)Alpha(picture, x, 60)));
    }

    [Theory]
    [InlineData(ItemType.AccessoryBack, "1006-1-081-F")]
    [InlineData(ItemType.AccessoryHead, "1006-1-084-F")]
    public void A_flash_brightens_the_picture_of_a_vector_item_as_of_any_other_and_fades(ItemType type, string id)
    {
        var outfit = wardrobe.Look("acorn");
        outfit.Wearing.PutOn(type, id);
        var avatar = wardrobe.Phone.Await(renderer.CreateAsync(outfit, At(0)))!;
        var rest = Brightness();

        avatar.Emmit([avatar.FindItem(id)!.RootObject]);
        wardrobe.Phone.Run(0.1);
        var peak = Brightness();
        wardrobe.Phone.Run(0.2);

        // The flash must lift the mean by at least 5 after 0.1 s and be gone, within 3, after 0.3
        // s.
        Assert.InRange(peak - rest, 5, 255);
        Assert.InRange(Brightness() - rest, -3, 3);

        // Only opaque pixels count, so the clear background does not dilute the mean.
        double Brightness() => renderer.Texture.Read().Pixels.ToArray().Where(pixel => pixel.A == 255).Average(pixel => pixel.G);
    }

    [Theory]
    [InlineData("cherry", false)]
    [InlineData("observatory-wizard", true)]
    public void A_portrait_keeps_its_frame_so_that_a_tall_hat_leaves_it_and_the_face_stays_large(string look, bool isCut)
    {
        var portrait = wardrobe.Phone.Await(Thumbnail(look, near: true).CreateTextureAsync())!;

        // An opaque pixel in the top row means that something is cut off by the frame. The
        // wizard's hat must be, as fitting it in would make the face smaller.
        Assert.Equal(isCut, Enumerable.Range(0, 70).Any(x => Alpha(portrait, x, 0) == 255));
    }

    [Fact]
    public void Thumbnails_taken_at_once_each_show_their_own_outfit_on_a_clear_background()
    {
        // Taken alone, this is the reference. The same thumbnail made alongside another must match
        // it pixel for pixel, so nothing of the second outfit may get into it.
        var alone = wardrobe.Phone.Await(Thumbnail("acorn", isTorso: true).CreateTextureAsync())!;

        var pictures = wardrobe.Phone.Await(
            Task.WhenAll(Thumbnail("acorn", isTorso: true).CreateTextureAsync(), Thumbnail("cherry", near: true).CreateTextureAsync()));

        Assert.Equal(alone.Pixels.ToArray(), pictures[0]!.Pixels.ToArray());
        Assert.Equal(0, Alpha(alone, 10, 35));
        Assert.Equal(255, Alpha(pictures[1]!, 18, 35));
    }
}
