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
        using var file = new MemoryStream(writer.ToArray());
        var bundle = phone.Result(Bundle.LoadAsync(file))!;
        return phone.Result(bundle.LoadAsync<T>("template"))!;
    }

    /// <summary>Puts a template on a canvas of its own.</summary>
    public static T Show<T>(this Headless phone, string text) where T : Component =>
        phone.Load<T>(text).Clone(new Box("canvas").Add<Canvas>().Node);

    public static T Result<T>(this Headless phone, Task<T> task)
    {
        Assert.True(phone.Until(() => task.IsCompleted));
        return task.GetAwaiter().GetResult();
    }
}
