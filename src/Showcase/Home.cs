/*
 * Binds the buttons of the main screen to small demonstrations. OnCreate looks up the nodes,
 * subscribes each button through On and opens the first tab; from then on taps drive everything.
 * Select opens or closes tabs and deals the banners, Count and Grow animate the figures in the
 * header, and Hide slides the bars away. Balance, grade and the hidden flag live only in this
 * component. Running tweens are mostly killed before new ones start, so that quick taps don't
 * leave two pulling at the same thing.
 */
using System.Numerics;
using Engine;
using R3;
using Varnel.Ostrel;

namespace Showcase;

/// <summary>The interface over the room. Whatever is tapped shows the motion that belongs to it.</summary>
sealed class Home : Component
{
    const float slide = 120;

    readonly List<(string Name, Group Highlight, Label Label)> tabs = [];
    Label zu = null!, level = null!;
    Image ring = null!;
    StaminaGaugeBar energy = null!;
    Node banners = null!;
    Box hide = null!;
    double balance = 12480;
    int grade = 27;
    bool hidden;

    protected override void OnCreate()
    {
        (zu, level) = (Node.Search("zu")!.Search("label")!.Get<Label>()!, Node.Find("header/level/level/text")!.Get<Label>()!);
        ring = Node.Find("header/level/gauge")!.Get<Image>()!;
        energy = Node.Find("header/energy/gauge")!.Get<StaminaGaugeBar>()!;
        energy.SetValue(0.72f, isInstant: true, 0);
        banners = Node.Find("banners")!;
        hide = (Box)Node.Find("hide")!;

        On("header/level", Grow);
        On("header/zu/buy", () => Count(balance + 1200));
        On("hide", Hide);
        On("menu/gift", () => Toast.Show("プレゼントをうけとりました"));
        On("menu/quest", () => Popup.Open("showcase/Delete"));
        On("menu/friends", () => Popup.Open("showcase/List", popup => popup.Add<Search>()));
        On("footer/mainMenu", () => Popup.Open("showcase/Kit", Popup.Cover));

        foreach (var name in new[] { "active", "coordinate", "visit", "peloraNote", "memories" })
        {
            var tab = Node.Find($"footer/{name}")!;
            tabs.Add((name, tab.Search("select_tab")!.Get<Group>()!, tab.Search("label")!.Get<Label>()!));
            On($"footer/{name}", () => Select(name));
        }
        // Needs the complete list of tabs, so it follows the loop.
        Select("active");
    }

    /// <summary>
    /// A wrong path fails at start with its name, rather than leaving a dead button. The
    /// subscription ends with this component.
    /// </summary>
    void On(string path, Action act) => (Node.Find(path) ?? throw new InvalidOperationException($"There is no {path}")).Get<Q7Button>()!.Clicked.Subscribe(_ => act()).AddTo(this);

    void Select(string name)
    {
        foreach (var tab in tabs)
        {
            // The highlight itself tells whether a tab is open: tapping one at 0.5 or more closes
            // it, which leaves no tab open.
            var on = tab.Name == name && tab.Highlight.Alpha < 0.5f;
            Tween.Kill(tab.Highlight);
            tab.Highlight.TweenAlpha(on ? 1 : 0, 0.2);
            tab.Label.TweenColor(on ? new Rgba(0x3E, 0x9A, 0x6E) : new Rgba(0x5A, 0x46, 0x36), 0.2);
            // Choosing another tab makes this false, so the banners close with their tab.
            if (tab.Name == "active") Deal(on);
        }
    }

    /// <summary>The banners grow out of nothing, one shortly after the other.</summary>
    void Deal(bool on)
    {
        var delay = 0.0;
        foreach (var card in banners.Find("row")!.Children)
        {
            Tween.Kill(card);
            // Opening starts from nothing even if a card was still shrinking; closing starts from
            // the present size. The third card waits 0.06 s and is done at 0.16 s.
            if (on) card.Scale = new(0, 0, 1);
            card.TweenScale(on ? Vector3.One : new(0, 0, 1), 0.1).Delay(delay);
            delay += 0.03;
        }
        // Closed banners are only scaled to nothing, so scrolling and hits are switched off
        // separately.
        banners.Get<ScrollView>()!.Enabled = on;
        foreach (var image in banners.Below<Image>().Take(1)) image.Hits = on;
    }

    void Count(double to)
    {
        var from = balance;
        // The balance changes at once and only the text runs after it, so a second tap during the
        // 0.6 s still adds its full 1,200.
        balance = to;
        Tween.Kill(zu);
        Tween.Value(zu, (float)from, (float)to, 0.6, value => zu.Text = ((long)value).ToString()).Ease(Ease.OutExpo);
        // Swings between two levels: 0.72 goes to 0.2, the next time to 1, then to 0.2 again.
        energy.SetValue(energy.Value > 0.5f ? 0.2f : 1, isInstant: false, 0);
    }

    void Grow()
    {
        var gauge = ring.Node.Get<GaugeCircle>()!;
        // From 0.28, two taps lead to 0.64 and 1, and the third raises the grade and returns to
        // 0.28. The limit below 1 allows for rounding in the sums.
        if (ring.Amount < 0.95f) gauge.SetValue(ring.Amount + 0.36f, isInstant: false, 0);
        else
        {
            gauge.SetValue(0.28f, isInstant: false, 1);
            level.Text = (++grade).ToString();
        }
    }

    void Hide()
    {
        hidden = !hidden;
        foreach (var (name, way) in new[] { ("header", 1f), ("menu", 1f), ("footer", -1f), ("banners", -1f) })
        {
            var box = (Box)Node.Find(name)!;
            Tween.Kill(box);
            // Targets are places, not distances: banners rest at 190 and hide at 190 - 480 = -290,
            // while the others rest at 0.
            box.TweenShiftY((hidden ? way * 480 : 0) + (name == "banners" ? 190 : 0), 0.3);
        }
        Tween.Kill(hide);
        // The button itself stays within reach, at 434 or 314, as it is the way back.
        hide.TweenShiftY(434 - (hidden ? slide : 0), 0.3);
        hide.Find("icon")!.TweenAngles(new(0, 0, hidden ? 180 : 0), 0.3);
    }
}
