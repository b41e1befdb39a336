using System.Text;

namespace Engine.Tests.Assets;

/// <summary>Bundles made of a few lines, for tests.</summary>
static class TestBundle
{
    public static Bundle Of(params (string Path, string Text)[] files)
    {
        var writer = new BundleWriter("test");
        foreach (var (path, text) in files) writer.Add(path, Encoding.UTF8.GetBytes(text));
        return Bundle.Open(writer.ToArray())!;
    }

    /// <summary>Loads a template that needs no pictures.</summary>
    public static Node Load(this Bundle bundle, string name)
    {
        var load = bundle.LoadAsync<Node>(name);
        Assert.True(load.IsCompleted);
        return load.GetAwaiter().GetResult()!;
    }
}
