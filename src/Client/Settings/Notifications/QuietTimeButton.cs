namespace Varnel.Ostrel.Settings;

/// <summary>The start or the end of the quiet hours: switched off, ready to be tapped, or highlighted while it is being picked.</summary>
public sealed class QuietTimeButton : Component
{
    [FromTemplate] Q7Button button = null!;
    [FromTemplate] Node offLook = null!;
    [FromTemplate] Node selectedLook = null!;
    [FromTemplate] Label[] texts = [];

    readonly Signal<Unit> selected = new(), changed = new();

    public int Hour { get; private set; }
    public int Minute { get; private set; }
    public Observable<Unit> Selected => selected;
    public Observable<Unit> Changed => changed;

    public void UpdateTime(int hour, int minute)
    {
        Hour = hour;
        Minute = minute;
        foreach (var text in texts) text.Text = $"{hour}：{minute:00}";
        changed.Raise(Unit.Default);
    }

    public void SetEnabled(bool isOn)
    {
        button.Node.Active = isOn;
        offLook.Active = !isOn;
    }

    /// <summary>Lifts the highlight over the picker's curtain, until <see cref="Deselect"/>.</summary>
    public void RaiseAbove(Node picker) => selectedLook.SetParent(picker, keepWorld: true);

    public void Deselect()
    {
        selectedLook.SetParent(Node);
        ((Box)selectedLook).Shift = default;
        selectedLook.Active = false;
    }

    protected override void OnCreate() => button.Clicked.Subscribe(_ =>
    {
        selectedLook.Active = true;
        selected.Raise(Unit.Default);
    }).AddTo(this);
}
