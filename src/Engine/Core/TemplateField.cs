/*
 * Gives fields and properties one common face through reflection, so that callers read and write
 * either without caring which it is.
 */
namespace Engine;

using System.Reflection;

/// <summary>One field or property of a type that templates may set.</summary>
sealed class TemplateField
{
    readonly MemberInfo member;

    /// <summary>
    /// Any member but a field or property fails the cast here.
    /// </summary>
    public TemplateField(MemberInfo member)
    {
        this.member = member;
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        var nullable = new NullabilityInfoContext();
        // Value types pass whatever their annotation: int and string? may be empty, string may
        // not.
        MayBeEmpty =
            (member is FieldInfo f ? nullable.Create(f) : nullable.Create((PropertyInfo)member)).ReadState == NullabilityState.Nullable
                || Type.IsValueType;
    }

    public string Name => member.Name;
    public Type Type { get; }
    public bool MayBeEmpty { get; }

    internal MemberInfo Member => member;

    public object? Get(object from) => member is FieldInfo field ? field.GetValue(from) : ((PropertyInfo)member).GetValue(from);

    public void Set(object to, object? value)
    {
        if (member is FieldInfo field) field.SetValue(to, value);
        else ((PropertyInfo)member).SetValue(to, value);
    }
}
