namespace Varnel.Ostrel;

/// <summary>A tab and the category that it stands for.</summary>
public static class CategoryTabInfo
{
    public class TabInfo<T> where T : struct
    {
        [FromTemplate] public T Category { get; private set; }
        [FromTemplate] public Q7Toggle Toggle { get; private set; } = null!;

        /// <summary>Marked by the second highlight.</summary>
        [FromTemplate] public bool IsMore { get; private set; }
    }
}
