/*
 * Reports each press to one callback as a string: the button's name, or "close" for the optional
 * close button. Setup decides whether a choice closes the popup and which ways back are ignored.
 * Going back has its own callback and reports no key.
 */
namespace Varnel.Ostrel;

/// <summary>A popup with any buttons. It reports the name of the one pressed.</summary>
[Screen(LayerStyle.Popup)]
public sealed class MultiButtonPopupLayer : AbstractSubLayer
{
    const string CloseKey = "close";

    [FromTemplate] Q7Button? closeButton = null;
    [FromTemplate] Q7Button[] buttons = [];

    bool ignoreBack, ignoreCurtainBack, selectToClose;
    Action<string>? action;
    Action? backAction;

    public void Setup(bool ignoreBack, bool ignoreCurtainBack, bool selectToClose, Action<string> action, Action? backAction = null)
    {
        this.ignoreBack = ignoreBack;
        this.ignoreCurtainBack = ignoreCurtainBack;
        this.selectToClose = selectToClose;
        this.action = action;
        this.backAction = backAction;
    }

    protected override Task OnOpen()
    {
        // The close button closes the popup even when selectToClose is false.
        closeButton?.Clicked.Subscribe(_ => SelectAction(CloseKey, closes: true)).AddTo(this);
        foreach (var button in buttons) button.Clicked.Subscribe(_ => SelectAction(button.Name, selectToClose)).AddTo(this);
        return base.OnOpen();
    }

    protected override void OnBack(BackReason reason)
    {
        // The back key obeys ignoreBack, and any other reason obeys ignoreCurtainBack. With only
        // ignoreCurtainBack set, the back key still works. Neither does while the layer isn't
        // still.
        if ((reason == BackReason.BackKey ? ignoreBack : ignoreCurtainBack) || !IsStill) return;

        backAction?.Invoke();
        base.OnBack(reason);
    }

    void SelectAction(string key, bool closes)
    {
        try
        {
            action?.Invoke(key);
        }
        finally
        {
            // Runs also when the callback throws, so a failing choice can't leave the popup open.
            if (closes) Close();
        }
    }
}
