namespace Varnel.Ostrel.Items;

public static class Sorting
{
    /// <summary>What a list is for: only items that can be given away, or be recycled.</summary>
    public enum Type
    {
        Normal,
        Present,
        Recycle,
    }
}
