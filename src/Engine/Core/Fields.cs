namespace Engine;

using System.Collections;
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

/// <summary>What templates may set on a type. The table is built once for each type.</summary>
sealed class Fields
{
    /// <summary>Compiling a copier costs as much as some hundred copies by reflection, and most types are copied far less often.</summary>
    const int CopiesByReflection = 200;

    static readonly ConcurrentDictionary<Type, Fields> known = [];

    readonly Type type;
    readonly Dictionary<string, TemplateField> byName = new(StringComparer.OrdinalIgnoreCase);
    readonly Lazy<Action<object, object>> copy;
    int copies;

    Fields(Type type)
    {
        this.type = type;
        for (var part = type; part != null && part != typeof(object); part = part.BaseType)
        {
            const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            var members = part.GetMembers(own).Where(m => m.IsDefined(typeof(FromTemplateAttribute), false));
            // An overriding property hides the one that it overrides.
            All.InsertRange(0, members.Where(m => All.All(known => known.Name != m.Name)).Select(m => new TemplateField(m)));
        }
        foreach (var field in All) byName.TryAdd(Plain(field.Name), field);
        copy = new(Copier);
    }

    public List<TemplateField> All { get; } = [];

    public static Fields Of(Type type) => known.GetOrAdd(type, static type => new(type));

    /// <summary>Case, "_", "m_" and a list's last "s" don't matter.</summary>
    public TemplateField? Find(string name)
    {
        name = Plain(name);
        return byName.GetValueOrDefault(name) ?? (byName.TryGetValue(name + "s", out var list) && IsList(list.Type) ? list : null);
    }

    public object New() => Activator.CreateInstance(type, nonPublic: true)!;

    /// <summary>Copies all fields. References into a tree that is being cloned point into the copy.</summary>
    public void Copy(object from, object to)
    {
        if (copies >= CopiesByReflection)
        {
            copy.Value(from, to);
            return;
        }

        copies++;
        foreach (var field in All) field.Set(to, IsPlain(field.Type) ? field.Get(from) : Twin(field.Get(from)));
    }

    internal static bool IsList(Type type) => type != typeof(string) && type.IsAssignableTo(typeof(IEnumerable));

    internal static string Plain(string name) => (name.StartsWith("m_", StringComparison.Ordinal) ? name[2..] : name).Replace("_", "");

    static bool IsPlain(Type type) => type.IsValueType || type == typeof(string);

    Action<object, object> Copier()
    {
        ParameterExpression from = Expression.Parameter(typeof(object)), to = Expression.Parameter(typeof(object));
        ParameterExpression source = Expression.Variable(type), target = Expression.Variable(type);
        List<Expression> steps =
        [
            Expression.Assign(source, Expression.Convert(from, type)), Expression.Assign(target, Expression.Convert(to, type)),
        ];
        foreach (var field in All)
        {
            Expression value = Access(source, field);
            if (!IsPlain(field.Type))
                value = Expression.Convert(Expression.Call(((Delegate)Twin).Method, value), field.Type);
            steps.Add(Expression.Assign(Access(target, field), value));
        }
        return Expression.Lambda<Action<object, object>>(Expression.Block([source, target], steps), from, to).Compile();
    }

    internal static MemberExpression Access(Expression on, TemplateField field) => field.Member is FieldInfo f
        ? Expression.Field(Expression.Convert(on, f.DeclaringType!), f)
        : Expression.Property(Expression.Convert(on, field.Member.DeclaringType!), (PropertyInfo)field.Member);

    /// <summary>
    /// What stands for a value in the copy: things inside are replaced, lists and records are copied, all else is shared.
    /// </summary>
    static object? Twin(object? value)
    {
        switch (value)
        {
            case null: return null;
            case Thing thing: return thing.Twin ?? thing;
            case Array array:
                if (array.GetType().GetElementType()!.IsValueType) return array.Clone();

                var twins = (Array)array.Clone();
                for (var i = 0; i < twins.Length; i++) twins.SetValue(Twin(twins.GetValue(i)), i);
                return twins;
            case IList list when list.GetType().IsGenericType && list.GetType().GetGenericTypeDefinition() == typeof(List<>):
                var items = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list) items.Add(Twin(item));
                return items;
            default:
                return value is Delegate || Of(value.GetType()).All.Count == 0 ? value : CopyOf(value);
        }
    }

    /// <summary>Another record with the same fields.</summary>
    public static T CopyOf<T>(T record) where T : class
    {
        var fields = Of(record.GetType());
        var copy = fields.New();
        fields.Copy(record, copy);
        return (T)copy;
    }
}
