namespace Varnel.Ostrel.Proto;

using System.Reflection;
using Google.Protobuf.Reflection;

/// <summary>The names that enumeration values have in the protocol's files, which serve as keys in its maps.</summary>
public static class WireNames
{
    public static string WireName<T>(this T value) where T : struct, Enum => Table<T>.Names[value];

    /// <summary>False for a name that this version doesn't know.</summary>
    public static bool TryParse<T>(string name, out T value) where T : struct, Enum => Table<T>.Values.TryGetValue(name, out value);

    static class Table<T> where T : struct, Enum
    {
        public static readonly Dictionary<string, T> Values = typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static)
            .ToDictionary(field => field.GetCustomAttribute<OriginalNameAttribute>()!.Name, field => (T)field.GetValue(null)!);

        public static readonly Dictionary<T, string> Names = Values.ToDictionary(entry => entry.Value, entry => entry.Key);
    }
}
