namespace Varnel.Ostrel;

using System.Reflection;
using System.Text.Json.Serialization;

/// <summary>
/// The name that a type, a member or an enumeration's value goes by in players' saves. Whatever is renamed keeps its old one by this.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Property | AttributeTargets.Field)]
public sealed class StoredAttribute(string name) : JsonStringEnumMemberNameAttribute(name)
{
    public static string NameOf(MemberInfo member) => member.GetCustomAttribute<StoredAttribute>(inherit: false)?.Name ?? member.Name;

    public static string NameOf<T>(T value) where T : struct, Enum =>
        typeof(T).GetField(value.ToString()) is { } member ? NameOf(member) : value.ToString();
}
