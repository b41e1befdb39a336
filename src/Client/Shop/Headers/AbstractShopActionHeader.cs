namespace Varnel.Ostrel.Shop;

/// <summary>A button in the header that sends one action for the theme on show.</summary>
public abstract class AbstractShopActionHeader : LendingHeader
{
    [FromTemplate] Q7Button button = null!;

    Action<string, string>? onAction;
    string scheme = "";
    bool enable = true;

    /// <summary>The action's key, after the screen's prefix.</summary>
    protected abstract string HeaderType { get; }

    public void Setup(Action<string, string> action) => onAction = action;

    /// <param name="scheme">The screen's prefix, such as "gacha/".</param>
    /// <param name="enable">The theme has such a thing.</param>
    public void UpdateStatus(string scheme, bool enable)
    {
        this.scheme = scheme;
        Content.Active = this.enable = enable;
    }

    public void ShowContent(bool show, bool force = false)
    {
        if (enable || force) Content.Active = show;
    }

    protected override Task OnOpen()
    {
        button.Clicked.Subscribe(_ => onAction?.Invoke(scheme + HeaderType, "")).AddTo(this);
        return base.OnOpen();
    }
}
