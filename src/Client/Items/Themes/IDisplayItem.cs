namespace Varnel.Ostrel.Items;

/// <summary>An item as a screen shows it.</summary>
public interface IDisplayItem
{
    string Id { get; }
}
