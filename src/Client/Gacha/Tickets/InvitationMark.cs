namespace Varnel.Ostrel.Gacha;

/// <summary>Marks a theme or store that opens only to those who hold its invitation.</summary>
public sealed class InvitationMark : Component
{
    [FromTemplate] Q7Image left = null!, right = null!;
    [FromTemplate] Material grayscaleMaterial = null!;

    /// <param name="invitationId">Null or empty where none is needed.</param>
    public void Show(string? invitationId, bool isLocked)
    {
        Node.Active = !string.IsNullOrEmpty(invitationId);
        if (!Node.Active) return;

        left.ShowTicket(invitationId!);
        right.ShowTicket(invitationId!);
        SetLocked(isLocked);
    }

    public void SetLocked(bool isLocked)
    {
        left.Material = isLocked ? grayscaleMaterial : null;
        right.Node.Active = isLocked;
    }
}
