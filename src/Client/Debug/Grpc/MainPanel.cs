/*
 * Prints texts that callers put into two queues, and wires three buttons when it is created.
 * OnUpdate takes at most one entry from each queue per frame: a response joins the log, while user
 * info replaces what was shown. The other panels are only shifted into view, never created here.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>Shows queued responses, one a frame and the newest on top, and opens the other panels.</summary>
public sealed class MainPanel : Component
{
    [FromTemplate] Label responseText = null!, userInfoText = null!;
    [FromTemplate] ItemPanel itemPanel = null!;
    [FromTemplate] Box gachaPanel = null!;
    [FromTemplate] Button buttonRegister = null!, buttonItems = null!, buttonGacha = null!;

    public Queue<string> ResponseQueue { get; } = [];
    public Queue<string> UserInfoQueue { get; } = [];

    /// <summary>
    /// Puts the new text in front: "b" added to "a\n" gives "b\na\n".
    /// </summary>
    public void AddResponseText(string text) => responseText.Text = $"{text}\n{responseText.Text}";

    public void InitDisplay()
    {
        // Empties the label first, or "Wait..." would merely top the old log. Queued responses
        // stay queued.
        responseText.Text = "";
        AddResponseText("Wait...");
    }

    public void OnClickOpenItemPanel()
    {
        itemPanel.Box.Shift = Vector2.Zero;
        itemPanel.InitPanel();
    }

    public void OnClickOpenGachaPanel() => gachaPanel.Shift = Vector2.Zero;

    protected override void OnCreate()
    {
        buttonRegister.Clicked.Subscribe(_ => InitDisplay()).AddTo(this);
        buttonItems.Clicked.Subscribe(_ => OnClickOpenItemPanel()).AddTo(this);
        buttonGacha.Clicked.Subscribe(_ => OnClickOpenGachaPanel()).AddTo(this);
    }

    protected override void OnUpdate()
    {
        if (ResponseQueue.TryDequeue(out var response)) AddResponseText(response);
        if (UserInfoQueue.TryDequeue(out var info)) userInfoText.Text = info;
    }
}
