namespace Varnel.Ostrel.Server.World;

using System.Collections.Concurrent;
using System.Reflection;
using Google.Protobuf.Reflection;

/// <summary>The names that enumeration values have in the protocol's files, which serve as keys in its maps.</summary>
public static class WireNames
{
    static readonly ConcurrentDictionary<Enum, string> Names = new();

    public static string WireName(this Enum value) => Names.GetOrAdd(value, static value =>
        value.GetType().GetField(value.ToString())!.GetCustomAttribute<OriginalNameAttribute>()!.Name);
}
