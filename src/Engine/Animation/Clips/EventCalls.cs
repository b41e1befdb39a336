/*
 * Delivers clip events to the components of a node by method name. Raise walks the present
 * components and asks the cache for a caller, which Find compiles the first time a component type
 * meets an event name. A missing method is cached as null, so later events of that name pass the
 * type by cheaply.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

/// <summary>
/// Calls the public method that is named like an event. It may take the event, its text, its number, its object or nothing.
/// </summary>
static class EventCalls
{
    static readonly ConcurrentDictionary<(Type, string), Action<Component, ClipEvent>?> known = [];

    public static void Raise(ClipEvent what, Node on)
    {
        foreach (var component in on.Present)
        {
            // A method called earlier in this loop may have destroyed the component.
            if (component.Destroyed
                || known.GetOrAdd((component.GetType(), what.Name), static key => Find(key.Item1, key.Item2)) is not { } call) continue;

            try
            {
                call(component, what);
            }
            catch (Exception failure)
            {
                // Caught for each component, so one failure doesn't keep the event from the
                // others.
                Log.Error($"{on.Path}: {component.GetType().Name}.{what.Name} failed: {failure}");
            }
        }
    }

    static Action<Component, ClipEvent>? Find(Type type, string name)
    {
        ParameterExpression component = Expression.Parameter(typeof(Component)), what = Expression.Parameter(typeof(ClipEvent));
        // The order is the precedence: of several overloads, only the first that fits is called,
        // beginning with the one that takes the whole event.
        Expression[][] forms =
        [
            [what],
            [Expression.Property(what, nameof(ClipEvent.Text))],
            [Expression.Property(what, nameof(ClipEvent.Number))],
            [Expression.Property(what, nameof(ClipEvent.Object))],
            [],
        ];
        foreach (var form in forms)
        {
            var method = type.GetMethod(name, BindingFlags.Public | BindingFlags.Instance, [.. form.Select(argument => argument.Type)]);
            // Methods that Component or its bases declare don't count, so an event can't call an
            // inherited engine method by its name.
            if (method?.DeclaringType!.IsSubclassOf(typeof(Component)) != true) continue;

            // The lookup also accepts a wider parameter type, such as object, hence the
            // conversion.
            var arguments = method.GetParameters().Zip(form, (p, argument) => Expression.Convert(argument, p.ParameterType));
            var call = Expression.Call(Expression.Convert(component, type), method, arguments);
            return Expression.Lambda<Action<Component, ClipEvent>>(call, component, what).Compile();
        }
        return null;
    }
}
