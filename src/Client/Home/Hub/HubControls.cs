namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Room;

/// <summary>What the player sees and touches around the own room. The menus work with it, and guides borrow it.</summary>
public sealed record HubControls(PotOperator Room, PotHeader Header, PotMainFooter Footer, PotHideUIMenu HideButton)
{
    public void SetInteractable(bool active) => Header.Interactable = Footer.Interactable = HideButton.Interactable = active;

    /// <summary>The interface steps aside while the avatars act.</summary>
    public void SetUiEnable(OrderReason reason)
    {
        var isUsable = reason.IsUiOpeable();
        HideButton.Node.Active = isUsable;
        if (!isUsable) Footer.Deselect();
        if (!Room.IsHideUi) Show(isUsable);
    }

    public void HideUi(bool hide)
    {
        Show(!hide);
        Room.HideUi(hide);
    }

    void Show(bool show)
    {
        Header.Show(show);
        Footer.Show(show);
    }
}
