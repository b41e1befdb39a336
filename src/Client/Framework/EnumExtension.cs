namespace Corvel;

public static class EnumExtension
{
    /// <summary>All members in ascending order of value.</summary>
    public static IEnumerable<T> ToEnumerable<T>() where T : struct, Enum => Enum.GetValues<T>().Order();

    public static IEnumerable<T> ToEnumerable<T>(Func<T, bool> predicate) where T : struct, Enum => ToEnumerable<T>().Where(predicate);
}
