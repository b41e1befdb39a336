namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Settings;

/// <summary>Buttons that pop up above the home footer, one after another.</summary>
/// <typeparam name="T">What a button reports.</typeparam>
public abstract class PotMainSubMenu<T> : AbstractSubLayer
{
    const double PopTime = 0.1, FadeOutTime = 0.05, Stagger = 0.03;

    readonly List<Node> buttonRects = [];

    Action<T> onSelect = static _ => { };
    Action? onClose;
    bool isTutorial;

    /// <param name="notice">Lights the buttons' badges. A tutorial's menu shows none, and can't be left by the back key.</param>
    public virtual void Setup(bool tutorial, IUserNoticeModel? notice, Action<T> onSelect, Action? onClose)
    {
        var isFirst = this.onClose == null;
        isTutorial = tutorial;
        this.onSelect = onSelect;
        this.onClose = onClose ?? (static () => { });
        OpenAnimation();
        if (tutorial || notice == null || !isFirst) return;

        foreach (var rect in buttonRects)
            rect.Get<MainMenuButtonEffect>()?.SubscribeNotice(notice.Exists, notice.AddSubject, notice.RemoveSubject);
    }

    /// <summary>Names the buttons in the order in which they appear. Each needs a <see cref="Group"/>.</summary>
    protected void SetButtonRects(IEnumerable<Node> rects)
    {
        buttonRects.Clear();
        buttonRects.AddRange(rects);
    }

    protected void Select(T id) => onSelect(id);

    protected override void OnBack(BackReason reason)
    {
        if (!isTutorial) Close();
    }

    protected override async Task OnClose(bool force)
    {
        onClose?.Invoke();
        if (!force) await CloseAnimationAsync();
        await base.OnClose(force);
    }

    void OpenAnimation()
    {
        foreach (var (index, rect) in buttonRects.Index())
        {
            var group = StopTweens(rect);
            rect.Scale = Vector3.Zero;
            group.Alpha = 0;
            rect.TweenScale(Vector3.One, PopTime).Delay(index * Stagger);
            group.TweenAlpha(1, PopTime).Delay(index * Stagger);
        }
    }

    async Task CloseAnimationAsync()
    {
        foreach (var rect in buttonRects)
        {
            _ = StopTweens(rect).TweenAlpha(0, FadeOutTime);
            _ = rect.TweenScale(Vector3.Zero, PopTime);
        }
        await Wait.Until(() => !buttonRects.Exists(Tween.Runs));
    }

    static Group StopTweens(Node rect)
    {
        var group = rect.Get<Group>()!;
        Tween.Kill(rect);
        Tween.Kill(group);
        return group;
    }
}
