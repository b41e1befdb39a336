/*
 * Shows a text on a canvas of its own, which is destroyed after fading in, resting for 1.5 seconds
 * and fading out.
 */
using Engine;

namespace Showcase;

/// <summary>A short message at the top.</summary>
static class Toast
{
    public static void Show(string text) => ShowAsync(text).Forget();

    static async Task ShowAsync(string text)
    {
        var canvas = new Box("toast");
        canvas.Add<Canvas>().Order = 20;
        var toast = (Box)(await Bundle.Builtin.LoadAsync<Node>("kit/toast"))!.Clone(canvas);
        toast.Find("text")!.Get<Label>()!.Text = text;
        var group = toast.Add<Group>();
        group.Alpha = 0;
        // The place to end at must be read before the shift by 15.
        var rest = toast.Shift;
        toast.Shift += new System.Numerics.Vector2(0, 15);
        // Not awaited, so that it runs alongside the fade.
        _ = toast.TweenShift(rest, 0.3).Ease(Ease.InOutQuad);
        await group.TweenAlpha(1, 0.3).Ease(Ease.InOutQuad);
        await Wait.Seconds(1.5);
        _ = toast.TweenShiftY(rest.Y + 15, 0.25).Ease(Ease.InOutQuad);
        await group.TweenAlpha(0, 0.25).Ease(Ease.InOutQuad);
        canvas.Destroy();
    }
}
