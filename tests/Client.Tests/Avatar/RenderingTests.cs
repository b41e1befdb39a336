namespace Client.Tests.Avatar;

using Engine;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

public sealed class RenderingTests : IDisposable
{
    readonly Wardrobe wardrobe = new();
    readonly AvorinRawRenderer renderer = new(orthographicSize: 6, new(120, 120), clipPlane: 10);

    public void Dispose()
    {
        renderer.Dispose();
        wardrobe.Dispose();
    }

    static AvatarLayout At(float x, AvatarAnimationPreset? preset = null) =>
        new(active: true, new(x, -3), scale: 1, AvorinDef.Direction.LEFT_DOWN) { Animation = preset };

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

        Assert.Single(Create(At(-3)));

        var picture = renderer.Texture.Read();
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

        thumbnail.Dispose();
        renderer.Dispose();

        Assert.Null(wardrobe.Phone.Await(picture));
        Assert.Null(wardrobe.Phone.Await(avatar));
        Assert.Empty(Scenes.Roots.SelectMany(root => root.Below<Drawable>(sleeping: true)));
    }

    [Theory]
    [InlineData(false, AnimationType.Idle)]
    [InlineData(true, AnimationType.Refuse)]
    public void A_preset_plays_its_types_in_turn_and_then_idles_or_begins_again(bool loop, AnimationType third)
    {
        var animation = Create(At(0, new(loop, isRandom: false, AnimationType.Refuse, AnimationType.Reaction)))[0].Animation;

        renderer.Play();

        foreach (var type in new[] { AnimationType.Refuse, AnimationType.Reaction, third })
            wardrobe.Phone.Until(() => animation.CurrentAnimation == animation.GetAnimationPath(type), seconds: 5);
    }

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

        renderer.PlayAnimation(AnimationType.Refuse, loop: false, () => calls++);
        wardrobe.Phone.Run(5);

        Assert.Equal(1, calls);
    }

    [Fact]
    public void Thumbnails_taken_at_once_each_show_their_own_outfit_on_a_clear_background()
    {
        var alone = wardrobe.Phone.Await(Thumbnail("acorn", isTorso: true).CreateTextureAsync())!;

        var pictures = wardrobe.Phone.Await(
            Task.WhenAll(Thumbnail("acorn", isTorso: true).CreateTextureAsync(), Thumbnail("cherry", near: true).CreateTextureAsync()));

        Assert.Equal(alone.Pixels.ToArray(), pictures[0]!.Pixels.ToArray());
        Assert.Equal(0, Alpha(alone, 10, 35));
        Assert.Equal(255, Alpha(pictures[1]!, 18, 35));
    }
}
