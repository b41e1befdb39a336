/*
 * Checks texts that are drawn outside the engine's own painting: how they are shown, hidden and
 * destroyed by group, what messages describe them, and how finished pictures are shared. Texts are
 * placed in a layer whose id names their group in NativeTextService. The service does its work as
 * frames pass, and some tests also call its Update themselves to move it on.
 */
namespace Client.Tests.Framework;

using System.Numerics;
using Corvel.UI;
using Engine;

public class NativeTextTests
{
    [Fact]
    public void A_text_shows_in_the_frame_it_changes_and_goes_with_its_group()
    {
        using var phone = Headless.Start();
        var layer = TestLayer.Open();
        var text = layer.Place<NativeText>("text", 300, 10, text => text.Text = "ねこ");
        phone.Step();
        Assert.Equal("ねこ", Shown(text));

        text.Text = "いぬ\nとり";
        phone.Step();
        Assert.Equal("いぬ\nとり", Shown(text));
        Assert.Equal(text.preferredHeight, text.Box.Rect.Height);
        // Two lines, each one and a half times the font size high.
        Assert.Equal(2 * 1.5f * text.Size, text.preferredHeight, 1f);

        NativeTextService.SetActiveGroup(layer.GetId(), false);
        phone.Step();
        Assert.Null(Shown(text));
        NativeTextService.SetActiveGroup(layer.GetId(), true);
        phone.Step();
        Assert.NotNull(Shown(text));

        // Destroying the group takes effect with the service's next Update, with no frame in
        // between.
        NativeTextService.DestroyGroup(layer.GetId());
        NativeTextService.Update();
        Assert.Null(Shown(text));
    }

    [Fact]
    public void The_message_holds_a_place_for_each_icon()
    {
        using var phone = Headless.Start();
        var text = TestLayer.Open().Place<NativeText>("text", 300, 10, text =>
        {
            text.Color = Color.Black;
            text.Size = 34;
            text.SetEnableInlineIcon(true);
        });
        phone.Step();

        // The icon becomes one placeholder character, and its index, 1, is that character's place
        // in the text. The font size is sent halved, 17 for 34, and opaque black is 0xFF000000,
        // which is -16777216 as a signed number.
        Assert.Equal($$"""
            {"id":{{text.Id}},"active":true,"text":"a・b","font_size":17,"line_spacing":0,"single_line":false,"gravity":11,"color":-16777216,"backgroundColor":0,"truncate_height":false,"inline_icon_params":[{"index":1,"key":"[x]"}]}
            """, text.GetTextJson("a[x]b"));
        // White without alpha is 0x00FFFFFF: the colour stays though nothing of it is seen.
        Assert.Equal(16777215, NativeText.ToIntARGB(Color.White.Fade(0)));
        Assert.Equal(0, NativeText.ToAndroidGravity((Align)9));
    }

    [Fact]
    public void A_moving_text_reports_its_place_until_it_has_rested_once()
    {
        using var phone = Headless.Start();
        var text = TestLayer.Open().Place<NativeText>("text", 300, 10, text => text.Text = "ねこ");
        phone.Run(0.2);
        text.Box.Shift += new Vector2(0, 5);

        // Each call compares with the state the one before has left, so their order counts: moved,
        // at rest for the first time, still at rest.
        Assert.Equal([true, true, false], [text.IsLayoutDirty(), text.IsLayoutDirty(), text.IsLayoutDirty()]);
        // The place is the upper left corner, counted from the top: 375 - 150 = 225 across, and
        // 667 - 5 - 18 = 644 down, as the text was moved up by 5.
        Assert.Equal($$"""{"id":{{text.Id}},"parentId":0,"type":0,"fit":true,"x":225,"y":644,"w":300,"h":36}""", text.GetLayoutJson());
    }

    [Fact]
    public void Equal_pictures_are_made_once_and_old_ones_go()
    {
        using var phone = Headless.Start();
        var layer = TestLayer.Open();
        var first = Picture("ねこ");
        var second = Picture("ねこ");
        var other = Picture("いぬ");
        Wait();

        Assert.NotNull(Source(first));
        Assert.Same(Source(first), Source(second));
        Assert.NotSame(Source(first), Source(other));

        for (var i = 0; i < 41; i++)
        {
            other.Text = $"{i}";
            Wait();
        }
        // After 41 other pictures the one still shown by two texts must live, and so must the
        // newest.
        Assert.NotNull(Source(first).Live());
        Assert.True(NativeTextService.TryGetCache(other.Hash, out _));
        // Setting the text changes the hash at once, and no Update has run since, so this asks
        // whether the old picture of 0 was dropped, not whether a new one was made.
        other.Text = "0";
        Assert.False(NativeTextService.TryGetCache(other.Hash, out _));

        void Wait()
        {
            // A picture is not there at once, so the service and the frames get four rounds to
            // make it and hand it over.
            for (var i = 0; i < 4; i++)
            {
                NativeTextService.Update();
                phone.Step();
            }
        }

        NativeText Picture(string content) => layer.Place<NativeText>("picture", 300, 40, text =>
        {
            text.IsRealTime = false;
            text.Text = content;
        });
    }

    static Thing? Source(NativeText text) => text.Node.Find("label")?.Get<Picture>()?.Source;

    /// <summary>What stands in the text's box, apart from the text itself, which paints nothing.</summary>
    static string? Shown(NativeText text) => text.Node.Below<Label>().FirstOrDefault(label => label != text)?.Text;
}
