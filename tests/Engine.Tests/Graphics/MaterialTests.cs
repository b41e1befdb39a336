/*
 * Checks what materials and effects do to pictures: tests put sprites or particles before the
 * Stand's camera, set shader values or play an effect, and read colours back at places in the
 * world. Materials written in templates are checked by reading their values instead. Timed effects
 * move on only as the test runs the phone.
 */
using System.Numerics;

namespace Engine.Tests.Graphics;

public sealed class MaterialTests : IDisposable
{
    readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    /// <summary>
    /// Expected colours are for a picture of (200, 100, 0) over a ground of (0, 0, 50). Adding the
    /// ground gives (200, 100, 50), the grey 119 is 0.299 * 200 + 0.587 * 100 = 118.5 rounded, and
    /// a hue turned by 120 degrees moves each channel on by one, to (0, 200, 100).
    /// </summary>
    public static TheoryData<string, string, float, Rgba> Looks => new()
    {
        { "Sprites/Default", "", 0, new(200, 100, 0) },
        { "Any/Shader/TransparentAdditive", "_TintColor", 0.5f, new(200, 100, 0) },
        { "Any/Shader/TransparentAdditive", "_TintColor", 1, new(255, 255, 255) },
        { "Any/Shader/ParticlesAdditive", "", 0, new(200, 100, 50) },
        { "Any/Shader/ZqfBitmap", "", 0, new(200, 100, 0) },
        { "UI/Grey", "_Amount", 1, new(119, 119, 119) },
        { "UI/Disabled", "", 0, new(140, 129, 119) },
        { "UI/DisabledIcon", "", 0, new(180, 169, 156) },
        { "UI/Wipe", "_Alpha", 0.4f, new(0, 0, 50) },
        { "UI/Wipe", "_Alpha", 0.6f, new(0, 0, 0) },
        { "UI/Hsv", "_Sat", 0, new(119, 119, 119) },
        { "UI/Hsv", "_Hue", 120, new(0, 200, 100) },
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

    [Fact]
    public void A_template_sets_values_and_the_rest_reads_as_the_shaders_defaults()
    {
        // The first leaves _Width out, which must then read as 0.2; in the second "far" is no
        // number, so loading throws.
        var bundle = Assets.TestBundle.Of(
            ("a.xml", "<Image name='a' at='fill' material='UI/Shine; _Place=0.25; _Color=#FF0000'/>"),
            ("b.xml", "<Image name='b' at='fill' material='UI/Shine; _Place=far'/>"));

        var material = Assets.TestBundle.Load(bundle, "a").Get<Image>()!.Material!;

        Assert.Equal(0.25f, material.Get<float>("_Place"));
        Assert.Equal(new Color(1, 0, 0), material.Get<Color>("_Color"));
        Assert.Equal(0.2f, material.Get<float>("_Width"));
        Assert.Throws<TemplateException>(() => Assets.TestBundle.Load(bundle, "b"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_shine_passes_and_comes_again_only_if_it_repeats(bool repeats)
    {
        var shine = Stand.Show(Color.Black).Node.Add<Shine>();
        shine.Repeats = repeats;
        shine.Play();

        // The picture is black, so red in the middle can only be the shine. The looks fall at
        // Seconds / 2, Seconds + Rest / 2 and Seconds + Rest + Seconds / 2: halfway through the
        // first pass, in the pause, and halfway through a second.
        stand.Phone.Run(shine.Seconds / 2);
        Assert.True(stand.See().R > 100);
        stand.Phone.Run(shine.Seconds / 2 + shine.Rest / 2);
        Assert.Null(shine.Node.Get<Drawable>()!.Material);
        stand.Phone.Run(shine.Rest / 2 + shine.Seconds / 2);
        Assert.Equal(repeats, stand.See().R > 100);
    }

    [Fact]
    public void Particles_are_born_all_over_their_area_in_each_of_their_colours()
    {
        var particles = new Node("particles").Add<Particles>();
        particles.Sprite = Stand.Plain(Color.White);
        particles.Area = new(4, 0);
        particles.Colors = [new(1, 0, 0), new(0, 0, 1)];
        particles.Burst = 200;
        particles.Play();

        // Thirteen places from -1.8 to 1.8 must show pure red or pure blue, as a gap would add
        // black to the distinct colours; 2.3 lies past the area, whose 4 units end at 2.
        var colors = Enumerable.Range(-6, 13).Select(i => stand.See(i * 0.3f)).Distinct().OrderBy(seen => seen.R);
        Assert.Equal([new(0, 0, 255), new(255, 0, 0)], colors);
        Assert.Equal(new Rgba(0, 0, 0), stand.See(2.3f));
    }
}
