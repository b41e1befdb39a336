namespace Varnel.Ostrel.Friends;

/// <summary>A player's code. The own one can be copied.</summary>
public sealed class ProfileMycodeItem : Component
{
    [FromTemplate] Label mycodeLabel = null!;
    [FromTemplate] Q7Button copyButton = null!;

    public Observable<Unit> CopyClicked => copyButton.Clicked;

    public void Setup(bool isSelf, string code)
    {
        copyButton.Node.Active = isSelf;
        mycodeLabel.Text = $"マイコード: {code}";
    }
}
