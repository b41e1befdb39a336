namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Room;
using Varnel.Ostrel.Tutorial;

/// <summary>What the player sees and touches around the own room. The menus work with it, and guides borrow it.</summary>
public sealed record HubControls(PotOperator Room, PotHeader Header, PotMainFooter Footer, PotHideUIMenu HideButton, LayerHandler Layers)
{
    /// <summary>The player has neither opened a page nor hidden the interface.</summary>
    public bool MayShowTip => !Room.IsHideUi && !Layers.HasAnySublayer(LayerType.Middle);

    /// <summary>Whatever has greeted the player has ended, with the pages that it led to.</summary>
    public bool MayFollowLink => Room.PelorinOpeable.CurrentValue.IsUiOpeable() && !Room.TapBlock
        && !Layers.AlreadyLoading() && !Layers.HasAnySublayer(LayerType.Middle);

    /// <summary>Only the avatars are doing something, and the player isn't choosing from a menu. The banners open by themselves.</summary>
    public bool MaySuggest => Room.PelorinOpeable.CurrentValue.IsUiOpeable() && !Room.TapBlock && !Room.IsHideUi
        && Footer.CurrentMenu is FooterMenuType.Unknown or FooterMenuType.Active && Layers.Find<MainMenuLayer>() == null
        && Layers.Find<TutorialHint>(LayerType.Back) == null;

    /// <summary>The player only watches. Between two pages of one flow it looks so for a moment, too.</summary>
    public bool MayLeaveRoom => Room.PelorinOpeable.CurrentValue.IsOpeable() && !Room.TapBlock && !Room.IsHideUi;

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
