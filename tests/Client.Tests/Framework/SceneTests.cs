/*
 * Checks in which order SceneHandler unloads, loads and opens scenes, and what remains when one of
 * them fails. Start builds an in-memory bundle of small scene files, puts it in place of
 * Bundle.Builtin and wires the handler's events to the heard list. That list is also the parameter
 * given to the scenes, so their own steps and the handler's events form one sequence, which Heard
 * returns and empties. Start has to run before Load, as it creates the handler, and Dispose puts
 * the former bundle back because Bundle.Builtin is static.
 */
namespace Client.Tests.Framework;

using System.Text;
using Corvel;
using Corvel.Scene;
using Engine;

public sealed class SceneTests : ILogger, IDisposable
{
    readonly Bundle builtin = Bundle.Builtin;
    readonly List<string> heard = [], logged = [];
    SceneHandler<List<string>> scenes = null!;

    void ILogger.Log(string message) { }
    /// <summary>
    /// Warnings, errors and exceptions end up in one list, so a test that compares it whole also
    /// proves that nothing else was reported.
    /// </summary>
    void ILogger.LogWarning(string tag, string message) => logged.Add(message);
    void ILogger.LogError(string tag, string message) => logged.Add(message);
    void ILogger.LogException(Exception error) => logged.Add(error.Message);

    public void Dispose() => Bundle.Builtin = builtin;

    Headless Start()
    {
        var phone = Headless.Start();
        var writer = new BundleWriter("builtin");
        foreach (var name in (string[])["A", "B", "C", "D"])
            writer.Add($"scenes/{name}.xml", Encoding.UTF8.GetBytes($"<LoggedScene name='{name}'/>"));
        writer.Add("scenes/Stuck.xml", "<LoggedScene name='Stuck' fails='unload'/>"u8.ToArray());
        writer.Add("scenes/Broken.xml", "<LoggedScene name='Broken' fails='load'/>"u8.ToArray());
        writer.Add("scenes/Bare.xml", "<Node name='Bare'/>"u8.ToArray());
        writer.Add("scenes/Painted.xml", "<LoggedScene name='Painted'><Picture source='dot'/></LoggedScene>"u8.ToArray());
        writer.Add("dot.png", new Texture(8, 8).ToPng());
        Bundle.Builtin = Bundle.Open(writer.ToArray())!;

        scenes = new(this);
        scenes.OnLoadScene += scene => heard.Add($"{scene.SceneName} loaded");
        scenes.OnUnloadScene += scene => heard.Add($"{scene.SceneName} unloaded");
        return phone;
    }

    Task Load(string name, Func<Task>? whileSwitching = null) =>
        scenes.LoadAsync(name, heard, whileSwitching ?? Hear("switch"), Hear("fade"));

    /// <summary>
    /// Returns a delegate, so the word is recorded when the handler runs that step and not when
    /// Load is called.
    /// </summary>
    Func<Task> Hear(string what) => () =>
    {
        heard.Add(what);
        return Task.CompletedTask;
    };

    string Heard()
    {
        var all = string.Join(", ", heard);
        heard.Clear();
        return all;
    }

    [Fact]
    public void A_switch_leaves_the_last_scene_first_and_opens_all_new_ones_together()
    {
        using var phone = Start();
        phone.Finish(Load("A"));
        phone.Finish(scenes.AddAsync("B", heard));
        Assert.Equal("switch, A parameter, A load, fade, A loaded, A open, B parameter, B load, B open, B loaded", Heard());

        // D is added inside the switching step, before the fade, so it joins the switch: both
        // scenes load first and open one after the other at the end. This callback replaces
        // Hear("switch"), which is why that word is missing below.
        phone.Finish(Load("C", () => scenes.AddAsync("D", heard)));
        Assert.Equal(
            "B unload, B unloaded, A unload, A unloaded, D parameter, D load, C parameter, C load, fade, "
            + "C loaded, D loaded, C open, D open", Heard());

        // C is the current scene and refuses to unload, which gives the one logged message, while
        // D may go. Loading C over itself still runs its unload and load steps.
        var same = scenes.CurrentScene;
        phone.Finish(scenes.UnloadAsync("C"));
        phone.Finish(scenes.UnloadAsync("D"));
        Heard();
        phone.Finish(Load("C"));
        Assert.Same(same, scenes.CurrentScene);
        Assert.Equal("C unload, C unloaded, switch, C parameter, C load, fade, C loaded, C open", Heard());
        Assert.Equal(["can not unload current scene."], logged);
    }

    [Fact]
    public void A_scene_that_was_asked_for_before_a_switch_doesnt_come_after_it()
    {
        using var phone = Start();
        phone.Finish(Load("A"));
        // The switch to C is left running while B is asked for. The test waits for B's task
        // without Finish, which would rethrow if the task ended in an error or cancellation.
        var next = Load("C");
        var added = scenes.AddAsync("B", heard);
        phone.Finish(next);
        Assert.True(phone.Until(() => added.IsCompleted));
        Assert.EndsWith("C loaded, C open", Heard());

        // Here the addition starts before the switch is asked for. Its task must end without an
        // exception, yet the scene may neither open nor stay in the tree.
        phone.Finish(Load("Bare"));
        added = scenes.AddAsync("Painted", heard);
        phone.Finish(Load("C"));
        phone.Finish(added);
        Assert.EndsWith("C loaded, C open", Heard());
        Assert.Empty(scenes.AdditiveScenes);
        Assert.Null(phone.Find("Painted"));
    }

    [Fact]
    public void A_scene_added_late_in_a_switch_opens_once_it_has_loaded()
    {
        using var phone = Start();
        var added = Task.CompletedTask;
        // The addition starts in the fade step, later than D's in the first test, so B no longer
        // opens together with A but after its own load.
        phone.Finish(scenes.LoadAsync("A", heard, Hear("switch"), () =>
        {
            added = scenes.AddAsync("B", heard);
            return Task.CompletedTask;
        }));
        phone.Finish(added);

        Assert.EndsWith("A loaded, A open, B open, B loaded", Heard());
    }

    [Fact]
    public void A_scene_that_fails_to_end_is_left_and_one_that_fails_to_begin_can_be_left_for_another()
    {
        using var phone = Start();
        phone.Finish(Load("A"));
        phone.Finish(scenes.AddAsync("B", heard));
        phone.Finish(scenes.AddAsync("Stuck", heard));
        Heard();
        // Finish would rethrow the load's error, so the test waits for completion and reads the
        // exception from the task.
        var broken = Load("Broken");
        Assert.True(phone.Until(() => broken.IsCompleted));
        Assert.Equal("Broken", broken.Exception?.InnerException?.Message);
        // Stuck has an unload but no unloaded entry, and B and A are still taken down after it.
        Assert.Equal("Stuck unload, B unload, B unloaded, A unload, A unloaded, switch, Broken parameter, Broken load", Heard());
        Assert.Equal(["Stuck"], logged);
        Assert.Empty(scenes.AdditiveScenes);

        var missing = Load("Nowhere");
        Assert.True(phone.Until(() => missing.IsCompleted));
        Assert.IsType<ArgumentException>(missing.Exception?.InnerException);
        // Bare is a plain node that writes nothing to the list, so the switch to it leaves just
        // "switch, fade" before B's entries.
        phone.Finish(Load("Bare"));
        Assert.False(scenes.OnBack());
        phone.Finish(scenes.AddAsync("B", heard));
        Assert.EndsWith("switch, fade, B parameter, B load, B open, B loaded", Heard());
    }
}
