namespace Varnel.Ostrel.Inventory;

/// <summary>A plain text in an item's detail, with a warning below it.</summary>
public sealed class ItemDetailSimpleInfo : Component
{
    [FromTemplate] Label messageText = null!;
    [FromTemplate] Label attentionText = null!;

    public void Setup(string message, string? attention)
    {
        messageText.Text = message;
        attentionText.Text = attention ?? "";
        attentionText.Node.Active = attentionText.Text != "";
    }
}
