/*
 * Compiles accessors that let clips treat very different fields alike, as a double or as a Thing.
 * Of looks in the cache, Make decides whether a path can be animated, and the constructor builds
 * the delegates. Kind tells which pair works: GetThing and SetThing for Asset, Get and Set for the
 * rest, while the other pair keeps its defaults that do nothing.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

/// <summary>A template field, or one number of it such as "angles.z", read and written without boxing.</summary>
sealed class AnimatedField
{
    /// <summary>
    /// Failures are kept as null too, so a path that a type lacks isn't looked up by reflection
    /// again.
    /// </summary>
    static readonly ConcurrentDictionary<(Type, string), AnimatedField?> known = [];

    AnimatedField(TemplateField field, Expression target, ParameterExpression on, string part)
    {
        Expression whole = Fields.Access(target, field), value = whole;
        Func<Expression, Expression> wrapped = static x => x;
        if (part != "")
        {
            var maker = Maker(field.Type, part)!;
            value = Member(whole, part);
            // Changing a member of a struct that a property returned would change only a copy, so
            // the whole value is rebuilt. Setting y of (1, 2, 3) to 5 constructs (1, 5, 3) from
            // the present x and z and assigns that.
            wrapped = x => Expression.New(maker, maker.GetParameters().Select(p => Same(p.Name!, part) ? x : Member(whole, p.Name!)));
        }

        if (field.Type.IsAssignableTo(typeof(Thing)))
        {
            Kind = AnimatedKind.Asset;
            var thing = Expression.Parameter(typeof(Thing));
            GetThing = Expression.Lambda<Func<object, Thing?>>(whole, on).Compile();
            // TypeAs turns an asset of another type into null instead of throwing.
            SetThing = Expression
                .Lambda<Action<object, Thing?>>(Expression.Assign(whole, Expression.TypeAs(thing, field.Type)), on, thing).Compile();
            return;
        }

        // Only float and double are interpolated; flags, integers and enums jump. Only the node's
        // own angles turn the shorter way; a component's field of that name is Smooth.
        Kind = value.Type != typeof(float) && value.Type != typeof(double) ? AnimatedKind.Jump
            : field.Name == nameof(Node.Angles) && field.Member.DeclaringType == typeof(Node) ? AnimatedKind.Angle
            : AnimatedKind.Smooth;
        var number = Expression.Parameter(typeof(double));
        // A flag reads as 1 or 0 and is set from 0.5 upwards. Other numbers are cast, so 2.7
        // written to an integer gives 2.
        var (read, written) = value.Type == typeof(bool)
            ? (Expression.Condition(value, Expression.Constant(1.0), Expression.Constant(0.0)),
                Expression.GreaterThanOrEqual(number, Expression.Constant(0.5)))
            : ((Expression)Expression.Convert(value, typeof(double)), (Expression)Expression.Convert(number, value.Type));
        Get = Expression.Lambda<Func<object, double>>(read, on).Compile();
        Set = Expression.Lambda<Action<object, double>>(Expression.Assign(whole, wrapped(written)), on, number).Compile();
    }

    public AnimatedKind Kind { get; }
    public Func<object, double> Get { get; } = static _ => 0;
    public Action<object, double> Set { get; } = static (_, _) => { };
    public Func<object, Thing?> GetThing { get; } = static _ => null;
    public Action<object, Thing?> SetThing { get; } = static (_, _) => { };

    /// <summary>Null when the type has no such field, or none that a clip could write.</summary>
    public static AnimatedField? Of(Type type, string path) => known.GetOrAdd((type, path), static key => Make(key.Item1, key.Item2));

    static AnimatedField? Make(Type type, string path)
    {
        var dot = path.IndexOf('.');
        var part = dot < 0 ? "" : path[(dot + 1)..];
        if (Fields.Of(type).Find(dot < 0 ? path : path[..dot]) is not { } field) return null;

        var plain = field.Type.IsAssignableTo(typeof(Thing)) || field.Type.IsPrimitive || field.Type.IsEnum;
        // A vector can't be driven as a whole, as a curve yields one number, and a plain field has
        // no parts. So "angles" and "active.x" are both refused.
        if (part == "" ? !plain : plain || Maker(field.Type, part) == null) return null;

        var on = Expression.Parameter(typeof(object));
        return new(field, Expression.Convert(on, type), on, part);
    }

    /// <summary>The constructor that takes all numbers of a vector, a colour and the like.</summary>
    static ConstructorInfo? Maker(Type type, string part) => type.IsValueType
        ? type.GetConstructors().FirstOrDefault(maker => maker.GetParameters() is { Length: > 0 } all
            && all.Any(p => Same(p.Name!, part))
            && all.All(p => p.ParameterType == typeof(float) && type.GetMember(p.Name!, Public).Length > 0))
        : null;

    const BindingFlags Public = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;

    static MemberExpression Member(Expression on, string name) => Expression.PropertyOrField(on, name);

    static bool Same(string a, string b) => a.Equals(b, StringComparison.OrdinalIgnoreCase);
}
