namespace Varnel.Ostrel.Friends;

/// <summary>What an empty list says, with a button that leads on.</summary>
public sealed class NoDataView : Component
{
    [FromTemplate] Label text = null!;
    [FromTemplate] Q7Button button = null!;

    /// <summary>Offers a random visit, once the player may go out.</summary>
    public void SetupNoData(bool mayVisit, Action visit)
    {
        if (mayVisit) text.Text += "\n探しにおでかけしてみましょう";
        button.Node.Active = mayVisit;
        button.Clicked.Subscribe(_ => visit()).AddTo(this);
    }

    /// <summary>Offers the notes about a tree that no friend grows.</summary>
    public void SetupNoData(string treeName, Action openNote)
    {
        text.Text = treeName + text.Text;
        button.Clicked.Subscribe(_ => openNote()).AddTo(this);
    }
}
