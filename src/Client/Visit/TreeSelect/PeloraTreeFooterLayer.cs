namespace Varnel.Ostrel.Visit;

/// <summary>Back and try-on below a list of things to choose from. An event's catalog adds the way to its challenge.</summary>
[Screen(SubLayerType.PeloraTreeFooterLayer, LayerType.Middle)]
public sealed class PeloraTreeFooterLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button btnTryOn = null!;
    [FromTemplate] Image tryOnIcon = null!;
    [FromTemplate] Label tryOnText = null!;
    [FromTemplate] Sprite hanger = null!;
    [FromTemplate] Q7Button btnBack = null!;
    [FromTemplate] Q7Button challengeButton = null!;
    [FromTemplate] Q7Image ticketImage = null!;
    [FromTemplate] Node caution = null!;

    Action? onTryOn, onBack, onGotoChallenge;

    public override bool IgnoreBack => true;

    /// <param name="ticketId">What the challenge gives; empty where there is none.</param>
    public void Setup(bool canTryOn, Action onTryOn, Action onBack, Action? onGotoChallenge, string ticketId)
    {
        this.onTryOn = onTryOn;
        this.onBack = onBack;
        this.onGotoChallenge = onGotoChallenge;
        btnTryOn.Node.Active = canTryOn;
        challengeButton.Node.Active = caution.Active = ticketId != "";
        if (ticketId == "") return;

        ticketImage.SetItemThumbnailAsync(IconSize.S, ticketId, setNativeSize: false, variant: "");

        // A catalog holds clothes as well as furniture.
        tryOnIcon.Sprite = hanger;
        tryOnText.Text = "試着する";
    }

    protected override void OnCreate()
    {
        btnTryOn.Clicked.Subscribe(_ => onTryOn?.Invoke()).AddTo(this);
        btnBack.Clicked.Subscribe(_ => onBack?.Invoke()).AddTo(this);
        challengeButton.Clicked.Subscribe(_ => onGotoChallenge?.Invoke()).AddTo(this);
    }

    protected override void OnBack(BackReason reason) => onBack?.Invoke();
}
