/*
 * Builds a popup on a canvas of its own and removes it again. Open starts OpenAsync, which loads
 * the template, lays it over a curtain, lets the caller fill it and then calls Show. Show wires
 * the closing buttons and plays the entrance; Close plays the exit and destroys the canvas with
 * everything on it. The covers flag chooses between sliding and scaling, and must be set during
 * the fill, before Show reads it.
 */
using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel;

namespace Showcase;

/// <summary>Shows a template over a curtain, until one of its buttons or the curtain is tapped.</summary>
sealed class Popup : Component
{
    const float dark = 0.5f;

    Drawable curtain = null!;
    Group group = null!;
    Box panel = null!;
    bool covers, closing;

    /// <summary>
    /// Returns without waiting, so the popup may not exist yet when the caller goes on.
    /// </summary>
    public static void Open(string template, Action<Node>? fill = null) => OpenAsync(template, fill).Forget();

    /// <summary>For pages that cover the screen: they slide in from below.</summary>
    public static void Cover(Node page)
    {
        // Looks upwards for the popup, so the page must already hang on its canvas, as it does
        // during the fill.
        page.Above<Popup>()!.covers = true;
        var close = Bundle.Builtin.LoadAsync<Node>("kit/round-small").Result!.Clone(page);
        // Show searches for this name to wire the button.
        close.Name = "closePage";
        ((Box)close).Shift = new(321, 617);
    }

    static async Task OpenAsync(string template, Action<Node>? fill)
    {
        var page = await Bundle.Builtin.LoadAsync<Node>(template) ?? throw new InvalidDataException($"There is no {template}");
        var canvas = new Box("popup");
        var popup = canvas.Add<Popup>();
        canvas.Add<Canvas>().Order = 10;
        var back = new Box("curtain", canvas) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = Vector2.Zero, OffsetMax = Vector2.Zero };
        popup.curtain = back.Add<Image>();
        popup.curtain.Color = Color.None;
        popup.panel = (Box)page.Clone(canvas);
        // The fade and the blocking of taps need a group, so a template without one gets it here.
        popup.group = popup.panel.Get<Group>() ?? popup.panel.Add<Group>();
        fill?.Invoke(popup.panel);
        popup.Show(back.Add<Button>());
    }

    void Show(Button outside)
    {
        outside.Clicked.Subscribe(_ => Close()).AddTo(this);
        // Names the template lacks are skipped; the curtain closes it in any case.
        foreach (var name in covers ? ["closePage"] : new[] { "yes", "no" })
            panel.Search(name)?.Get<Q7Button>()?.Clicked.Subscribe(_ => Close()).AddTo(this);

        Tween.Value(curtain, 0, dark, 0.2, value => curtain.Color = Color.Black.Fade(value));
        if (covers)
        {
            panel.Shift = new(0, -Screen.Height);
            panel.TweenShiftY(0, 0.2).Ease(Ease.OutCubic);
            return;
        }
        panel.Scale = new(0.8f, 0.8f, 1);
        group.Alpha = 0;
        panel.TweenScale(Vector3.One, 0.26).Ease(Ease.OutQuint);
        group.TweenAlpha(1, 0.26).Ease(Ease.OutQuint);
    }

    void Close()
    {
        // The group stops taps on the panel, but the curtain lies outside it and can be tapped
        // again during the exit.
        if (closing) return;

        closing = true;
        group.TakesHits = false;
        // A tap can come before the entrance has ended, and its tweens would work against the
        // exit.
        Tween.Kill(panel);
        Tween.Kill(group);
        Tween.Kill(curtain);
        // The end of this tween destroys the popup, so the panel's exit mustn't last longer than
        // 0.195 s.
        Tween.Value(curtain, dark, 0, 0.195, value => curtain.Color = Color.Black.Fade(value)).OnDone(() => Node.Destroy());
        if (covers)
        {
            panel.TweenShiftY(-Screen.Height, 0.15).Ease(Ease.OutCubic);
            return;
        }
        panel.TweenScale(new(0.6f, 0.6f, 1), 0.195).Ease(Ease.OutCubic);
        group.TweenAlpha(0, 0.195).Ease(Ease.OutCubic);
    }
}
