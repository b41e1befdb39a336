namespace Varnel.Ostrel.Billing;

static class CellExtension
{
    /// <summary>Shows the box of the bonus step that a purchase would open; nothing without an address.</summary>
    public static void ShowReach(this Q7RawImage icon, string url)
    {
        icon.Node.Active = false;
        icon.SetTextureAsync(url, setNativeSize: false);
    }
}
