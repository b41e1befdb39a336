/*
 * Covers small helpers for text checks, text cutting, picture sizes, hit areas, table texts and
 * stream subscriptions. Each test stands alone; those that need objects show or load them on a
 * headless phone first.
 */
namespace Client.Tests.Framework;

using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel;

public class HelperTests
{
    /// <summary>
    /// More than emoji is found: a Thai letter, a filled star though the hollow one passes, a
    /// combining voice mark and a kanji outside the basic plane.
    /// </summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("ねこ、Neko と 猫 ♪☆♡", false)]
    [InlineData("ก", true)]
    [InlineData("⏸", true)]
    [InlineData("★", true)]
    [InlineData("か\u3099", true)]
    [InlineData("𠮷", true)]
    public void Emoji_and_what_the_font_lacks_are_found(string text, bool found) => Assert.Equal(found, TextValidator.ContainsEmoji(text));

    [Fact]
    public void Texts_are_cut_to_their_room()
    {
        using var phone = Headless.Start();
        var label = phone.Show<Label>("<Label at='center 0 0 300 40' size='20'/>");
        label.SetTextLimitLengthByWidth("ともだちの部屋", 300);
        Assert.Equal("ともだちの部屋", label.Text);
        // At size 20 a full-width character takes 20, so 100 holds four and the ellipsis. With no
        // room at all, even the ellipsis goes.
        label.SetTextLimitLengthByWidth("ともだちの部屋", 100);
        Assert.Equal("ともだち…", label.Text);
        label.SetTextLimitLengthByWidth("ともだちの部屋", 0);
        Assert.Equal("", label.Text);
    }

    [Fact]
    public void Pictures_keep_their_proportions()
    {
        using var phone = Headless.Start();
        var picture = phone.Show<Picture>("<Picture at='fill'/>");
        picture.Source = new Texture(200, 100);
        picture.FixAspect(new(100, 100));
        Assert.Equal(new(100, 50), picture.Box.Rect.Size);
        // Clears the size left by the first fit, so that the picture fills the 750 wide screen
        // again; its 2:1 shape then gives 375.
        picture.Box.Grow = default;
        picture.FixAspect();
        Assert.Equal(new(750, 375), picture.Box.Rect.Size);
    }

    [Fact]
    public void Areas_in_the_world_are_hit_through_their_camera()
    {
        using var phone = Headless.Start();
        var camera = new Node("camera").Add<Camera>();
        var area = phone.Load<RectHolder>("<RectHolder name='area' size='2 1' offset='0 1'/>").Clone();
        // The area becomes 4 by 2 around (0, 2), reaching from -2 to 2 across and from 1 to 3 up.
        // The lower left corner belongs to it, the right edge does not, and without a camera
        // nothing is hit.
        area.Node.Scale = new(2);
        var corner = camera.ToScreen(new(-2, 1, 0));
        Assert.True(area.IsHit(camera, corner));
        Assert.False(area.IsHit(camera, corner - new Vector2(1, 0)));
        Assert.False(area.IsHit(camera, camera.ToScreen(new(2, 2, 0))));
        Assert.False(area.IsHit(null, corner));

        // Mirroring swaps left and right, yet the same corner must still count.
        area.Node.Scale = new(-2, 2, 2);
        Assert.True(area.IsHit(camera, corner));
    }

    [Fact]
    public void A_text_of_the_tables_shows_its_number()
    {
        using var phone = Headless.Start();
        var label =
            phone.Show<TranslateRichText>("<TranslateRichText at='fill' argument='3'><localizedString text='あと{0}日'/></TranslateRichText>");
        Assert.Equal("あと3日", label.Text);
    }

    [Fact]
    public void What_follows_a_stream_ends_with_its_object()
    {
        using var phone = Headless.Start();
        var button = phone.Show<Q7Button>("<Q7Button at='fill'><Image/></Q7Button>");
        var ready = new Signal<bool>();
        ready.SubscribeToInteractable(button);
        ready.SubscribeToActive(button.Node);
        ready.Raise(false);
        Assert.Equal((false, false), (button.Interactable, button.Node.Active));
        // Being inactive leaves the subscriptions alive; destroying the node ends them both, or
        // the signal would go on holding a dead button.
        button.Node.Destroy();
        Assert.False(ready.Heard);
        // A missing button still yields something that can be disposed.
        ready.SubscribeToInteractable(null).Dispose();
    }
}
