namespace Varnel.Ostrel.Items;

public enum WishType
{
    None,
    Wish,

    /// <summary>Wanted more than the other wishes.</summary>
    Desire,
}
