/*
 * Sorts components into lists by the hooks that their types override, so that a frame skips those
 * without any. Follow fills the lists, and the loop runs Update before Late once a frame. Follow
 * may add to a list while it is being walked, and destroyed components are removed only after the
 * walk, so indices stay valid.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Reflection;

/// <summary>Calls the per-frame hooks on the components that override them, in the order of their creation.</summary>
static class Hooks
{
    [Flags]
    enum Wants { Start = 1, Update = 2, Late = 4 }

    static readonly ConcurrentDictionary<Type, Wants> wants = [];
    static readonly List<Component> updated = [];
    static readonly List<Component> late = [];

    public static void Follow(Component component)
    {
        var wanted = wants.GetOrAdd(component.GetType(), static type =>
            (Overrides(type, "OnStart") ? Wants.Start : 0)
            | (Overrides(type, "OnUpdate") ? Wants.Update : 0)
            | (Overrides(type, "OnLate") ? Wants.Late : 0));
        if ((wanted & (Wants.Start | Wants.Update)) != 0) updated.Add(component);
        if ((wanted & Wants.Late) == 0) return;

        // Searching from the end puts a component behind those of equal LateOrder, which keeps
        // their order of creation.
        var at = late.Count;
        while (at > 0 && late[at - 1].LateOrder > component.LateOrder) at--;
        late.Insert(at, component);
        // Late stays on the component it is calling: with lateNow 2, an insertion at 1 moves that
        // component to 3, and lateNow follows. Without this it would be called twice. Outside Late
        // the index is -1, which no position matches.
        if (at <= lateNow) lateNow++;
    }

    static int lateNow = -1;

    public static void Update()
    {
        // What this frame's updates create is started now and updated from the next frame on.
        var before = updated.Count;
        for (var i = 0; i < updated.Count; i++)
        {
            var component = updated[i];
            if (!component.On) continue;

            if (i < before) component.Update();
            else component.Start();
        }
        updated.RemoveAll(static c => c.Destroyed);
    }

    public static void Late()
    {
        for (lateNow = 0; lateNow < late.Count; lateNow++)
            if (late[lateNow].On) late[lateNow].Late();
        lateNow = -1;
        late.RemoveAll(static c => c.Destroyed);
    }

    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}
