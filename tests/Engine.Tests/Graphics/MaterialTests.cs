using System.Numerics;

namespace Engine.Tests.Graphics;

public sealed class MaterialTests : IDisposable
{
    readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    public static TheoryData<string, string, float, Rgba> Looks => new()
    {
        { "Sprites/Default", "", 0, new(200, 100, 0) },
        { "Any/Shader/TransparentAdditive", "_TintColor", 0.5f, new(200, 100, 0) },
        { "Any/Shader/TransparentAdditive", "_TintColor", 1, new(255, 255, 255) },
        { "Any/Shader/ParticlesAdditive", "", 0, new(200, 100, 50) },
        { "Any/Shader/ZqfBitmap", "", 0, new(200, 100, 0) },
        { "UI/Grey", "_Amount", 1, new(119, 119, 119) },
        { "UI/Disabled", "", 0, new(226, 208, 189) },
        { "UI/DisabledIcon", "", 0, new(185, 174, 162) },
        { "UI/Wipe", "_Alpha", 0.4f, new(0, 0, 50) },
        { "UI/Wipe", "_Alpha", 0.6f, new(0, 0, 0) },
        { "UI/Hsv", "_Sat", 0, new(119, 119, 119) },
        { "UI/Hsv", "_Hue", 120, new(0, 200, 100) },
        { "UI/Soften", "_Blur", 1, new(200, 100, 0) },
        { "UI/Soften", "_Grey", 1, new(119, 119, 119) },
        { "UI/Gradient", "", 0, new(200, 100, 0) },
        { "UI/Shine", "_Place", 0, new(200, 100, 0) },
    };

    [Theory]
    [MemberData(nameof(Looks))]
    public void Shaders_by_name(string shader, string value, float amount, Rgba expected)
    {
        stand.Camera.Clear = new Rgba(0, 0, 50);
        var material = new Material(shader);
        if (value != "") material.Set(value, value == "_TintColor" ? new Vector4(amount) : new Vector4(amount, 0, 0, 0));
        Stand.Show(new Rgba(200, 100, 0)).Material = material;

        var seen = stand.See();
        Assert.True(Math.Abs(seen.R - expected.R) < 3 && Math.Abs(seen.G - expected.G) < 3 && Math.Abs(seen.B - expected.B) < 3, $"{seen}");
    }

    [Fact]
    public void An_unknown_shader_paints_plainly_and_is_reported_once()
    {
        var reports = new List<string>();
        Log.Written += reports.Add;
        for (var i = 0; i < 2; i++) Stand.Show(new(0, 1, 0)).Material = new("Nobody/Knows");

        Assert.Equal(new Rgba(0, 255, 0), stand.See());
        Assert.Single(reports);
        Log.Written -= reports.Add;
    }
}
