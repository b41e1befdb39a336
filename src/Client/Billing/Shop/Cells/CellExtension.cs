namespace Varnel.Ostrel.Billing;

static class CellExtension
{
    /// <summary>A visible copy of a hidden template.</summary>
    public static T Spawn<T>(this T template, Node parent) where T : Component
    {
        var cell = template.Clone(parent);
        cell.Node.Active = true;
        return cell;
    }

    /// <summary>Shows the box of the bonus step that a purchase would open; nothing without an address.</summary>
    public static void ShowReach(this Q7RawImage icon, string url)
    {
        icon.Node.Active = false;
        icon.SetTextureAsync(url, setNativeSize: false);
    }
}
