/*
 * Turns XML text into live components through a bundle built in memory, and lets tests wait for
 * tasks by running the headless phone until they complete.
 */
namespace Client.Tests.Framework;

using System.Text;
using Engine;

/// <summary>Templates of a few lines.</summary>
static class Xml
{
    public static T Load<T>(this Headless phone, string text) where T : Thing
    {
        var writer = new BundleWriter("test");
        writer.Add("template.xml", Encoding.UTF8.GetBytes(text));
        // Stays open until the template has loaded, as it is disposed when the method returns.
        using var file = new MemoryStream(writer.ToArray());
        var bundle = phone.Result(Bundle.LoadAsync(file))!;
        return phone.Result(bundle.LoadAsync<T>("template"))!;
    }

    /// <summary>Puts a template on a canvas of its own.</summary>
    public static T Show<T>(this Headless phone, string text) where T : Component
    {
        var template = phone.Load<T>(text);
        var shown = template.Clone(new Box("canvas").Add<Canvas>().Node);
        shown.Name = template.Name;
        return shown;
    }

    public static void Finish(this Headless phone, Task task)
    {
        Assert.True(phone.Until(() => task.IsCompleted));
        // Rethrows a failed task's own exception rather than an AggregateException.
        task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Finish comes first, so Result finds a completed task and can't block the thread that has to
    /// run the phone.
    /// </summary>
    public static T Result<T>(this Headless phone, Task<T> task)
    {
        phone.Finish(task);
        return task.Result;
    }
}
