namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>Explains that a theme or store opens only to those who hold its invitation.</summary>
[Screen(SubLayerType.LootboxInvitationPopup, LayerType.Middle, LayerStyle.Popup)]
public sealed class LootboxInvitationPopup : AbstractSubLayer
{
    [FromTemplate] Q7Button confirmButton = null!;
    [FromTemplate] Label contentText = null!;
    [FromTemplate] Label contentTitle = null!;
    [FromTemplate] Q7Image ticketImage1 = null!;
    [FromTemplate] Q7Image ticketImage2 = null!;

    /// <param name="onSelect">Takes the address of the page that tells more.</param>
    /// <param name="name">Of the invitation.</param>
    public void Setup(Action<string> onSelect, LockedPageInfo lockedPageInfo, string name)
    {
        contentTitle.Text = name;
        contentText.Text = lockedPageInfo.LockedPageText;
        ticketImage1.ShowTicket(lockedPageInfo.InvitationId);
        ticketImage2.ShowTicket(lockedPageInfo.InvitationId);
        confirmButton.Node.Active =
            Uri.TryCreate(lockedPageInfo.LockedPageUrl, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";
        confirmButton.Clicked.Subscribe(_ => onSelect(lockedPageInfo.LockedPageUrl)).AddTo(this);
    }
}
