namespace Varnel.Ostrel.Tutorial;

using System.Text.RegularExpressions;

/// <summary>Types out pages of narration. A tap anywhere completes the page, the next one turns it; the back key does nothing.</summary>
[Screen(SubLayerType.TutorialMessage, LayerType.Front, LayerStyle.Toast, Overlap = true)]
public sealed partial class TutorialMessagePopup : AbstractSubLayer
{
    const double SecondsPerCharacter = 0.02;
    const float RaisedHeight = 600, GuideAside = 416;

    /// <summary>A page whose longest line would have to shrink further is wrapped instead.</summary>
    const float LeastTextScale = 0.85f;

    [FromTemplate] Q7Button backgroundButton = null!;
    [FromTemplate] Box speechBox = null!, guide = null!;
    [FromTemplate] Label messageText = null!;

    /// <summary>The mark that a tap goes on.</summary>
    [FromTemplate] Node animationObject = null!;

    readonly Queue<string> pages = [];
    Tween? typing;
    Action? onClose;
    float fullTextSize;
    float leastBoxHeight;

    /// <summary>Unseen, it takes the taps while the popup appears. They would reach the very buttons that are about to be explained.</summary>
    public override bool UseCurtain => true;
    public override Color CurtainColor => Color.None;

    /// <param name="messages">One for each page. What is bold is also coloured.</param>
    /// <param name="onClose">Runs once the popup has left, also if it is removed by force.</param>
    public void Setup(string[] messages, Action? onClose)
    {
        foreach (var message in messages) pages.Enqueue(message.Replace("<b>", "<color=stressed><b>").Replace("</b>", "</b></color>"));
        this.onClose = onClose;
        if (pages.TryPeek(out var first)) MakeRoomFor(first);
        StartAsync().Forget(Gone);
    }

    /// <summary>Leaves the screen's lower half free.</summary>
    public void Raise() => speechBox.Shift = speechBox.Shift with { Y = RaisedHeight };

    /// <summary>Keeps the speaker's head off what stands at the left above the speech.</summary>
    public void MoveGuideAside() => guide.Shift = guide.Shift with { X = GuideAside };

    /// <summary>Shows nothing, and closes at the first tap.</summary>
    public void SetupTapOnly(Action? onTap)
    {
        speechBox.Active = false;
        onClose = onTap;
    }

    public void DisplayNextMessageOrClose()
    {
        if (typing != null) typing.Kill(complete: true);
        else if (pages.TryDequeue(out var page)) TypeOut(page);
        else Close();
    }

    protected override void OnCreate()
    {
        fullTextSize = messageText.Size;
        leastBoxHeight = speechBox.Grow.Y;
    }

    protected override Task OnOpen()
    {
        animationObject.Active = false;
        backgroundButton.Clicked.Subscribe(_ => DisplayNextMessageOrClose()).AddTo(this);
        return base.OnOpen();
    }

    protected override async Task OnClose(bool force)
    {
        await base.OnClose(force);
        onClose?.Invoke();
    }

    protected override void OnBack(BackReason reason) { }

    async Task StartAsync()
    {
        await WaitTransition();
        if (!IsClosing) DisplayNextMessageOrClose();
    }

    // Labels close open tags by themselves, so the page can be cut after any visible character.
    void TypeOut(string page)
    {
        MakeRoomFor(page);
        animationObject.Active = false;
        var ends = VisibleCharacter().Matches(page).Select(character => character.Index + character.Length).ToArray();
        typing = Tween.Value(this, 0f, ends.Length, ends.Length * SecondsPerCharacter, Show).Ease(Ease.Linear).OnDone(() =>
        {
            typing = null;
            animationObject.Active = true;
        });

        void Show(float typed) => messageText.Text = (int)typed < ends.Length ? page[..ends[(int)typed]] : page;
    }

    /// <summary>Fits box and letters to the whole page beforehand, so that nothing jumps while it is typed.</summary>
    void MakeRoomFor(string page)
    {
        var margin = speechBox.Rect.Height - messageText.Box.Rect.Height;
        messageText.Size = fullTextSize;
        messageText.Wrap = false;
        messageText.Text = page;
        var scale = Math.Min(1, messageText.Box.Rect.Width / Math.Max(messageText.WantedWidth, 1));
        if (scale < LeastTextScale) messageText.Wrap = true;
        else messageText.Size *= scale;
        speechBox.Grow = speechBox.Grow with { Y = Math.Max(leastBoxHeight, messageText.WantedHeight + margin) };
        messageText.Text = "";
    }

    /// <summary>One character, with the tags before it and the closing tags after it.</summary>
    [GeneratedRegex(@"(?><[^>]*>)*[\uD800-\uDBFF]?.(?:</[^>]*>)*", RegexOptions.Singleline)]
    private static partial Regex VisibleCharacter();
}
