namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;

/// <summary>A tab for each gacha of a theme, with its rate-up mark. The template names its toggles after <see cref="GachaType"/>.</summary>
public sealed class GachaTypeTabs : Component
{
    const float WidestTab = 220;

    [FromTemplate] Grid contents = null!;
    [FromTemplate] Box selectTab = null!;

    readonly Dictionary<GachaType, Q7Toggle> shown = [];

    public Signal<GachaType> Selected { get; } = new();

    /// <summary>Lets a marker take a tab's width and slide below it. Both hang at the same anchor.</summary>
    public static void MoveMarker(Box marker, Box tab, double time)
    {
        marker.Grow = marker.Grow with { X = tab.Rect.Width };
        marker.SlideTo(tab, time);
    }

    /// <param name="gachas">In the order of their tabs.</param>
    /// <param name="places">For how many tabs of equal width the bar has room.</param>
    public void Setup(IEnumerable<(GachaType Type, Observable<Term?> RateUp)> gachas, GachaType selected, int places)
    {
        foreach (var (type, rateUp) in gachas)
        {
            if (contents.Node.Find($"{type}")?.Get<Q7Toggle>() is not { } toggle || !shown.TryAdd(type, toggle)) continue;

            toggle.Node.Index = contents.Node.Children.Count - 1;
            toggle.Node.Active = true;
            toggle.SetIsOnWithoutNotify(type == selected);
            toggle.Changed.Where(isOn => isOn).Subscribe(_ => OnSelect(type)).AddTo(this);
            var mark = toggle.Node.Find("ratio_change")!;
            rateUp.Subscribe(term => mark.Active = term != null).AddTo(this);
        }

        var width =
            (contents.Box.Rect.Width - contents.Insets.Left - contents.Insets.Right) / places - contents.Spacing.X;
        contents.Cell = contents.Cell with { X = Math.Min(width, WidestTab) };
        Layout.Now(contents.Box);
        selectTab.Active = shown.ContainsKey(selected);
        if (TabOf(selected) is { } tab) MoveMarker(selectTab, tab, time: 0);
    }

    public Box? TabOf(GachaType type) => shown.GetValueOrDefault(type)?.Box;

    /// <summary>As if the player had tapped it.</summary>
    public void Select(GachaType type) => shown.GetValueOrDefault(type)?.On = true;

    /// <summary>The tabs keep their looks.</summary>
    public void SetTakesTaps(bool active)
    {
        foreach (var toggle in shown.Values) toggle.Node.Get<Image>()!.Hits = active;
    }

    void OnSelect(GachaType type)
    {
        selectTab.Active = true;
        MoveMarker(selectTab, shown[type].Box, time: 0.1);
        Selected.Raise(type);
    }
}
