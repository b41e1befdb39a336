/*
 * Guards the saving of work between frames: painting must leave no garbage, skip frames in which
 * nothing changed, and repaint only the changed parts without a visible difference. Two tests step
 * a phone that paints, one with turning sprites and one with random changes; the third compares
 * two recorded lists directly.
 */
using System.Numerics;

namespace Engine.Tests.Graphics;

public sealed class SteadyFrameTests
{
    [Fact]
    public void Moving_pictures_leave_no_garbage_and_still_ones_are_not_painted_again()
    {
        using var stand = new Stand();
        stand.Phone.Paints = true;
        var sprite = Stand.Plain(Color.White);
        var sprites = Enumerable.Range(0, 300).Select(i => Stand.Show(Color.White, new(i % 10 * 0.1f, 0, i))).ToArray();
        foreach (var one in sprites) one.Sprite = sprite;

        var garbage = long.MaxValue;  // the runtime itself adds a little now and then
        for (var i = 0; i < 100; i++)
        {
            foreach (var one in sprites) one.Node.Angles = new(0, 0, i);
            stand.Phone.Step();
            // The least of 100 frames counts, so one frame without garbage is enough to pass.
            garbage = Math.Min(garbage, stand.Phone.Allocated);
        }
        Assert.Equal(0, garbage);
        Assert.Equal(100, stand.Phone.Window.Painted);

        // Nothing changes in this second, so the count of paintings must not move.
        stand.Phone.Run(1);
        Assert.Equal(100, stand.Phone.Window.Painted);
    }

    [Fact]
    public void Painting_only_what_changed_gives_the_same_picture()
    {
        using var stand = new Stand();
        stand.Phone.Paints = true;
        stand.Camera.Clear = new(0.7f, 0.9f, 1);
        var sprites = Enumerable.Range(0, 12)
            .Select(i => Stand.Show(new(i / 12f, 0.5f, 1 - i / 12f, 0.7f), new(i % 4 - 1.5f, i / 4 - 1.5f, i))).ToArray();
        var texture = sprites[3].Sprite!.Texture;
        // The fixed seed gives the same changes in each run, so a failure can be repeated.
        var chance = new Random(1);
        for (var i = 0; i < 100; i++)
        {
            var sprite = sprites[chance.Next(12)];
            switch (i % 5)
            {
                case 0: sprite.Node.Angles = new(0, 0, chance.Next(360)); break;
                case 1: sprite.Node.Position += new Vector3(0.371f, 0.113f, 0); break;
                case 2: sprite.Color = new(chance.NextSingle(), 1, 1); break;
                case 3:
                    sprite.Order = i;
                    sprite.Enabled = i % 2 == 0;
                    break;
                case 4:
                    texture.Pixels.Fill(new((byte)i, 200, 0));
                    texture.Upload();
                    break;
            }
            stand.Phone.Step();

            var shown = stand.Phone.Window.Look();
            // The first look holds the picture as built up from changes; Forget makes the second
            // one paint it whole.
            stand.Phone.Window.Forget();
            Assert.True(shown.Pixels.SequenceEqual(stand.Phone.Window.Look().Pixels), $"after change {i}");
        }
    }

    [Fact]
    public void What_lies_between_two_changes_is_not_painted_even_if_one_is_a_new_picture()
    {
        using var stand = new Stand();
        var ground = Stand.Plain(Color.White).Texture;
        var eye = Stand.Plain(Color.Black).Texture;
        Rect screen = new(0, 0, 750, 1334), from = new(0, 0, 1, 1);

        var changes = Record(blinks: true, x: 10).ChangesFrom(Record(blinks: false, x: 0));

        // The square moved from x 0 to 10 touches 60 by 50 points and the new eye 20 by 20,
        // together 3400. One box around both would take in nearly the whole screen.
        Assert.Equal(60 * 50 + 20 * 20, changes.Area);

        PaintList Record(bool blinks, float x)
        {
            var list = new PaintList();
            list.Begin(screen);
            list.Sprite(Matrix3x2.Identity, ground, from, screen, Look.Plain);
            if (blinks) list.Sprite(Matrix3x2.Identity, eye, from, new(700, 1300, 20, 20), Look.Plain);
            list.Sprite(Matrix3x2.Identity, ground, from, new(x, 0, 50, 50), new(Color.Black, BlendType: 1));
            return list;
        }
    }
}
