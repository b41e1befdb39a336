using Engine;

namespace Client.Tests.Templates;

public class BuiltinTemplateTests
{
    /// <summary>Needs the built content, as the program itself does.</summary>
    [Fact]
    public async Task Every_template_loads_and_can_be_shown()
    {
        using var phone = Headless.Start();
        var faults = new List<string>();
        Log.Written += faults.Add;
        foreach (var name in Bundle.Builtin.Names)
        {
            var load = Bundle.Builtin.LoadAsync<Node>(name);
            // Frames cost no real time, but decoding does. Awaiting an unfinished load would hang the run.
            Assert.True(phone.Until(() => load.IsCompleted, seconds: 100_000), name);
            if (load.IsFaulted) faults.Add(load.Exception.InnerException!.Message);
            else (await load)?.Clone().Destroy();
        }
        Log.Written -= faults.Add;

        Assert.NotEmpty(Bundle.Builtin.Names);
        Assert.Empty(faults);
    }
}
