namespace Varnel.Ostrel;

/// <summary>The game's message and question. Set up once, it closes itself after each choice.</summary>
[Screen(SubLayerType.Popup, LayerType.System, LayerStyle.Popup, Overlap = true)]
public class PopupLayer : AbstractSubLayer
{
    /// <summary>A text whose own lines are too long shrinks to this as a whole before it wraps.</summary>
    const float SmallBodySize = 24;

    [FromTemplate] Image face = null!;
    [FromTemplate] Sprite[] faces = [];
    [FromTemplate] Label title = null!;
    [FromTemplate] Node headerObject = null!;
    [FromTemplate] Label body = null!;
    [FromTemplate] Column bodyLayoutGroup = null!;
    [FromTemplate] Node notifyContent = null!;
    [FromTemplate] Q7Button okButton = null!;
    [FromTemplate] Label okButtonText = null!;
    [FromTemplate] Node okButtonImage = null!;
    [FromTemplate] Q7Button closeButton = null!;
    [FromTemplate] Label closeButtonText = null!;
    [FromTemplate] Node selectContent = null!;
    [FromTemplate] Q7Button yesButton = null!;
    [FromTemplate] Label yesLabel = null!;
    [FromTemplate] Q7Button noButton = null!;
    [FromTemplate] Label noLabel = null!;
    [FromTemplate] Sprite buttonBackRed = null!;
    [FromTemplate] Sprite buttonBackGreen = null!;
    [FromTemplate] Sprite buttonBackWhite = null!;
    [FromTemplate] Color whiteButtonLabel;

    Type type;
    Action onConfirm = static () => { };
    Action<bool> onSelect = static _ => { };

    public enum Type { Notify, NotifyOnly, Select }

    /// <summary>The colours of the no and the yes button.</summary>
    public enum SelectButtonType { RedGreen, GreenWhite, GreenRed }

    public static string HeaderLessTitleFormat(string text) => $"<color=popup-title><size=32>{text}</size></color>";
    public static string HeaderLessBodyFormat(string text) => $"<color=popup-text><size=24>{text}</size></color>";
    public static string HeaderLessSpaceFormat(int height) => $"<size={height}>\n</size>";

    protected override Task OnOpen()
    {
        UpdateOkButtonContent(true);
        return base.OnOpen();
    }

    /// <summary>Only a message without a question can be left like this.</summary>
    protected override void OnBack(BackReason reason)
    {
        if (type == Type.NotifyOnly && IsStill) Choose(false);
    }

    /// <summary>Asks yes or no. Ends as cancelled if the popup is removed without an answer.</summary>
    public Task<bool> ConfirmAsync(string title, string body, string yes = "", string no = "") =>
        AnswerAsync<bool>(answer => SetupSelect(title, body, yes, no, answer));

    /// <summary>A question whose safe answer is no, so that one has the green button.</summary>
    public Task<bool> ConfirmLossAsync(string body, string yes, string no)
    {
        var answer = ConfirmAsync(title: "", body, yes, no);
        SetSelectButtonColor(SelectButtonType.GreenWhite);
        return answer;
    }

    /// <summary>A message with a button that leads on. False if the player only closes it.</summary>
    public Task<bool> OfferAsync(string body, string confirm) => AnswerAsync<bool>(answer => SetupNotify(title: "", body, confirm, answer));

    /// <summary>Shows a message until the player closes it. Ends as cancelled if the popup is removed before.</summary>
    public Task NotifyAsync(string title, string body, string confirm = "", PopupFace face = PopupFace.Telling) =>
        AnswerAsync<Unit>(answer =>
        {
            SetupNotifyOnly(title, body, confirm, () => answer(Unit.Default));
            ShowFace(face);
        });

    public void SetupNotify(string body, Action<bool> onResult) => SetupNotify("", body, onResult);
    public void SetupNotify(string title, string body, Action<bool> onResult) => SetupNotify(title, body, "", onResult);

    public void SetupNotify(string title, string body, string confirm, Action<bool> onResult)
    {
        SetTexts(title, body);
        Rename(okButtonText, confirm);
        onSelect = onResult;
        Bind(Type.Notify);
    }

    public void SetupNotifyOnly(string body, Action onConfirm) => SetupNotifyOnly("", body, onConfirm);
    public void SetupNotifyOnly(string title, string body, Action onConfirm) => SetupNotifyOnly(title, body, "", onConfirm);

    public void SetupNotifyOnly(string title, string body, string confirm, Action onConfirm)
    {
        SetTexts(title, body);
        Rename(closeButtonText, confirm);
        this.onConfirm = onConfirm;
        Bind(Type.NotifyOnly);
    }

    /// <summary>A message with an OK button alone, which can't be passed by.</summary>
    public void SetupSimple(string body, string confirm, Action onConfirm)
    {
        SetupNotify("", body, confirm, static _ => { });
        this.onConfirm = onConfirm;
        closeButton.Node.Active = false;
    }

    public void SetupOnlyTitle(string title, string confirm, Action onConfirm)
    {
        SetupNotify(title, "", confirm, static _ => { });
        this.onConfirm = onConfirm;
        closeButton.Node.Active = body.Node.Active = false;
    }

    public void SetupSelect(string body, Action<bool> onResult) => SetupSelect("", body, onResult);
    public void SetupSelect(string title, string body, Action<bool> onResult) => SetupSelect(title, body, "", "", onResult);

    public void SetupSelect(string title, string yes, string no, Action<bool> onResult)
    {
        body.Node.Active = false;
        SetupSelect(title, "", yes, no, onResult);
    }

    public void SetupSelect(string title, string body, string yes, string no, Action<bool> onResult)
    {
        SetTexts(title, body);
        SetupSelectButton(yes, no, onResult);
    }

    /// <summary>Title and body in one text.</summary>
    public void SetupSelectHeaderLess(string title, string body, string yes, string no, int spaceHeight, Action<bool> onResult)
    {
        SetTexts("", $"{HeaderLessTitleFormat(title)}\n{HeaderLessSpaceFormat(spaceHeight)}{HeaderLessBodyFormat(body)}");
        SetupSelectButton(yes, no, onResult);
    }

    public void SetSelectButtonColor(SelectButtonType colors)
    {
        if (type != Type.Select) return;

        var (no, yes) = colors switch
        {
            SelectButtonType.RedGreen => (buttonBackRed, buttonBackGreen),
            SelectButtonType.GreenWhite => (buttonBackGreen, buttonBackWhite),
            _ => (buttonBackGreen, buttonBackRed),
        };
        noButton.Node.Get<Image>()!.Sprite = no;
        yesButton.Node.Get<Image>()!.Sprite = yes;
        noLabel.Color = Color.White;
        yesLabel.Color = colors == SelectButtonType.GreenWhite ? whiteButtonLabel : Color.White;
    }

    /// <summary>Shows a text on the OK button, or its picture.</summary>
    public void UpdateOkButtonContent(bool useText)
    {
        okButtonText.Node.Active = useText;
        okButtonImage.Active = !useText;
    }

    public void SetupBodyLayout(int top, int bottom) => bodyLayoutGroup.Insets = bodyLayoutGroup.Insets with { Top = top, Bottom = bottom };

    /// <summary>After the set-up, for a message that isn't just news.</summary>
    public void ShowFace(PopupFace look)
    {
        if (faces.Length > 0) face.Sprite = faces[(int)look];
    }

    /// <summary>Before the set-up, for a text that holds what a player has written.</summary>
    public void UsePlainBody() => body.Markup = false;

    public void SetupLineSpacing(float spacing) => body.LineSpacing = spacing;

    void SetupSelectButton(string yes, string no, Action<bool> onResult)
    {
        Rename(yesLabel, yes);
        Rename(noLabel, no);
        onSelect = onResult;
        Bind(Type.Select);
    }

    void SetTexts(string title, string body)
    {
        headerObject.Active = title != "";
        this.title.Text = title;
        this.body.Text = body;
        if (this.body.WantedWidth > this.body.Box.Rect.Width) this.body.Size = SmallBodySize;
    }

    void Bind(Type type)
    {
        this.type = type;
        ShowFace(type == Type.Select ? PopupFace.Asking : PopupFace.Telling);
        notifyContent.Active = type != Type.Select;
        selectContent.Active = type == Type.Select;
        okButton.Node.Active = type == Type.Notify;
        foreach (var (button, flag) in new[] { (okButton, true), (closeButton, false), (yesButton, true), (noButton, false) })
            button.Clicked.Subscribe(_ => Choose(flag)).AddTo(this);
    }

    /// <summary>It closes also when the callback fails, or it would lie over everything for ever.</summary>
    void Choose(bool flag)
    {
        try
        {
            onConfirm();
            onSelect(flag);
        }
        finally
        {
            Close();
        }
    }

    static void Rename(Label label, string text)
    {
        if (text != "") label.Text = text;
    }
}
