namespace Varnel.Ostrel.Items;

/// <summary>An item's cell in a list of themes.</summary>
public interface IThemeLayoutItem
{
    /// <summary>Shows anew whether the item is chosen.</summary>
    void UpdateSelect();
}
