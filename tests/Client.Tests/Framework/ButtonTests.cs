/*
 * Drives Q7Button, Q7Toggle and two menu effects on a headless phone whose time moves as the tests
 * tap, step and run it. Show builds a button from markup and writes its events into the list
 * heard, and some tests send the names of played sounds there too. One comparison therefore checks
 * what happened, how often and in which order. The phone has to be started before anything is
 * shown, and pauses are given in seconds.
 */
namespace Client.Tests.Framework;

using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Home;

public class ButtonTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so the list begins empty without any
    /// clean-up.
    /// </summary>
    readonly List<string> heard = [];

    /// <summary>
    /// Settings go into the tag as raw attributes, so an empty string gives a plain button. Two
    /// buttons on one phone need different names and a y that keeps them apart, as Tap finds its
    /// target by name.
    /// </summary>
    Q7Button Show(Headless phone, string settings, string name = "button", int y = 0)
    {
        var button = phone.Show<Q7Button>(
            $"<Q7Button name='{name}' at='center 0 {y} 200 100' {settings}>"
            + "<Image/><Label name='text' at='fill' color='#FFFFFF'/></Q7Button>");
        button.Clicked.Subscribe(_ => heard.Add("click"));
        button.DoubleClicked.Subscribe(_ => heard.Add("double"));
        button.Held.Subscribe(_ => heard.Add("hold"));
        return button;
    }

    [Theory]
    [InlineData(0.2, "double")]
    [InlineData(0.25, "click")]  // too slow for a double click, too quick for the lock
    [InlineData(0.4, "click click")]
    public void Two_clicks_are_a_double_click_only_when_quick(double pause, string expected)
    {
        using var phone = Headless.Start();
        Show(phone, "activateDoubleClick='true'");
        phone.Tap("button");
        // The two frames taken off leave room for those that the taps themselves use, so that the
        // presses lie about one pause apart.
        phone.Run(pause - 2 * Headless.Frame);
        phone.Tap("button");
        // A button that knows double clicks may hold a single click back until no second tap can
        // follow; a whole second lets it come out before the list is read.
        phone.Run(1);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    /// <summary>
    /// The rest is shared between buttons: 0.1 s after the click on one, a tap on the other is
    /// swallowed, after 0.35 s it counts. The toggle tapped in between turns on regardless. The
    /// sound comes before the click in the list, and the button without a sound setting adds its
    /// click alone.
    /// </summary>
    [Theory]
    [InlineData(0.1, "se_tap_cancel click")]
    [InlineData(0.35, "se_tap_cancel click click")]
    public void After_a_click_all_buttons_rest_for_a_moment_but_no_toggle(double pause, string expected)
    {
        using var phone = Headless.Start();
        Q7Button.SetPlaySeMethod(heard.Add);
        Show(phone, "sound='NG'");
        Show(phone, "", "other", 200);
        var toggle = phone.Show<Q7Toggle>("<Q7Toggle name='toggle' at='center 0 -200 100 100'><Image/></Q7Toggle>");
        phone.Tap("button");
        phone.Tap("toggle");
        Assert.True(toggle.On);
        phone.Run(pause - 2 * Headless.Frame);
        phone.Tap("other");
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void A_springy_button_regains_its_size_whatever_else_moves_it()
    {
        using var phone = Headless.Start();
        var button = Show(phone, "springy='true'");
        button.Clicked.Subscribe(_ =>
        {
            // The handler ends the tweens of the node and starts its own scaling to 2. The spring
            // must therefore work on Box.Squeeze and apart from the node's tweens, or it would
            // stop half way: after 0.5 s the squeeze is back at 1 while the scale stays 2.
            Tween.Kill(button.Node);
            button.Node.TweenScale(new(2), 0.1);
        });
        for (var tap = 0; tap < 5; tap++) phone.Tap("button");
        Assert.NotEqual(Vector2.One, button.Box.Squeeze);
        phone.Run(0.5);
        Assert.Equal((Vector2.One, new Vector3(2)), (button.Box.Squeeze, button.Node.Scale));
    }

    [Fact]
    public void A_springy_button_takes_a_tap_on_its_very_rim()
    {
        using var phone = Headless.Start();
        Show(phone, "springy='true'");
        // The button is 100 high around y 667, so it reaches to 617 and this point lies one unit
        // inside. The tap has to count even while the press changes the button's squeeze.
        phone.Tap(new Vector2(375, 618));
        Assert.Equal(["click"], heard);
    }

    [Fact]
    public void A_hold_needs_a_finger_that_stays_and_ends_without_a_click()
    {
        using var phone = Headless.Start();
        Show(phone, "activateHold='true'");
        Vector2 on = new(375, 667), off = new(375, 400);
        // Holding for 0.7 s reports the hold, and letting go afterwards adds no click.
        phone.Hold(on, 0.7);
        Assert.Equal(["hold"], heard);

        // A finger that slides off and returns loses its hold, though it then rests for a whole
        // second, but its release on the button still clicks. The steps in between let the button
        // see each move in a frame of its own.
        phone.Send(WindowEventKind.Press, on);
        phone.Step();
        phone.Send(WindowEventKind.Move, off);
        phone.Step();
        phone.Send(WindowEventKind.Move, on);
        phone.Run(1);
        phone.Send(WindowEventKind.Release, on);
        phone.Step();
        Assert.Equal(["hold", "click"], heard);
    }

    [Fact]
    public void A_button_greys_with_all_on_it_and_gets_its_colours_back()
    {
        using var phone = Headless.Start();
        var grey = new Material("UI/Grey");
        Q7Button.SetDisableMaterial(grey, grey);
        var button = Show(phone, "interactable='false'");
        var text = button.Node.Find("text")!.Get<Label>()!;
        // The tint reaches the label through its colour, white falling to about 0.914 in red,
        // while the image gets the grey material instead.
        Assert.Equal(0.914f, text.Color.R, 3);
        Assert.Same(grey, button.Node.Get<Image>()!.Material);
        phone.Tap("button");
        // Switching on must undo both: the label is white again and the image has no material. The
        // tap made before this is lost, not kept for later.
        button.Interactable = true;
        Assert.Equal(Color.White, text.Color);
        Assert.Null(button.Node.Get<Image>()!.Material);
        Assert.Empty(heard);
    }

    [Fact]
    public void A_toggle_reports_and_sounds_when_its_state_changes_and_rests_after_a_tap()
    {
        using var phone = Headless.Start();
        Q7Toggle.SetPlaySeMethod(heard.Add);
        var toggle = phone.Show<Q7Toggle>("""
            <Q7Toggle name='toggle' at='center 0 0 100 100' onSe='Tap' offSe='NG' stateTarget='mark' onColor='#FF0000' offColor='#0000FF'>
              <Image/><Image name='mark' at='fill'/>
            </Q7Toggle>
            """);
        toggle.Changed.Subscribe(on => heard.Add(on.ToString()));
        var mark = toggle.Node.Find("mark")!.Get<Image>()!;
        phone.Step();
        // The toggle is off already, so this changes nothing and must add nothing to the list.
        toggle.On = false;
        phone.Tap("toggle");
        phone.Tap("toggle");  // too soon
        Assert.Equal(["True", "se_tap"], heard);
        Assert.Equal(new Rgba(255, 0, 0), (Rgba)mark.Color);

        heard.Clear();
        // This turns the mark to the off colour at once but reports nothing, which the next
        // comparison proves by finding the later tap alone. The 0.3 s let the rest after the last
        // tap pass.
        toggle.SetIsOnWithoutNotify(false);
        Assert.Equal(new Rgba(0, 0, 255), (Rgba)mark.Color);
        phone.Run(0.3);
        phone.Tap("toggle");
        Assert.Equal(["True", "se_tap"], heard);

        heard.Clear();
        toggle.Set(false, quiet: true);  // as a group does
        phone.Run(0.3);
        phone.Tap("toggle");
        Assert.Equal(["True", "se_tap"], heard);
    }

    [Fact]
    public void A_badge_shows_while_there_is_news_of_its_kinds()
    {
        using var phone = Headless.Start();
        var effect = phone.Show<MainMenuButtonEffect>("""
            <Box name='menu' at='center 0 0 100 100'>
              <MainMenuButtonEffect type='Quest' badgeKeys='Quest, QuestClear' badgeObject='badge'/>
              <Box name='badge' at='top-right 0 0 20 20'/>
            </Box>
            """);
        Signal<NoticeType> add = new(), remove = new();
        // News exists for Friend alone at the start, which is not among the badge's keys, so the
        // badge begins hidden.
        effect.SubscribeNotice(type => type == NoticeType.Friend, add, remove);
        Assert.False(effect.IsActive());
        add.Raise(NoticeType.QuestClear);
        add.Raise(NoticeType.Quest);
        // Each kind is kept by itself: with Quest gone, QuestClear still holds the badge up, and
        // it hides once that goes too.
        remove.Raise(NoticeType.Quest);
        Assert.True(effect.IsActive());
        remove.Raise(NoticeType.QuestClear);
        Assert.Equal((false, MainMenuType.Quest), (effect.IsActive(), effect.Type));
    }

    [Fact]
    public void A_locked_button_pales_until_its_feature_opens_even_while_it_is_switched_off()
    {
        using var phone = Headless.Start();
        var effect = phone.Show<PotMenuButtonEffect>("""
            <Q7Button name='tab' at='center 0 0 100 100'>
              <PotMenuButtonEffect icon='icon' label='label' lockedColor='#C8BDB0'/>
              <Image name='icon' at='fill'/><Label name='label' at='fill' color='#5B4636'/>
            </Q7Button>
            """);
        var label = effect.Node.Find("label")!.Get<Label>()!;
        effect.ShowLock(isOpen: false);
        Assert.Equal(new Rgba(0xC8, 0xBD, 0xB0), (Rgba)label.Color);

        // The lock opens while the button is switched off. A button that merely put back the
        // colour it had when switched off would return to the pale one, so the new colour must
        // replace the remembered one.
        effect.Button.Interactable = false;
        effect.ShowLock(isOpen: true);
        effect.Button.Interactable = true;
        Assert.Equal(new Rgba(0x5B, 0x46, 0x36), (Rgba)label.Color);
    }
}
