namespace Corvel.UI;

/// <summary>
/// The renderer's end of the calls, which carry everything as JSON. Texts are painted in the very boxes that they come from, so that they
/// scroll, fade and lie behind things like all else; where those boxes stand needn't be known here.
/// </summary>
static class NativeTextPlatform
{
    /// <summary>Points for one unit of a native font.</summary>
    const float Density = 2;

    const float NotMeasurable = -1;

    public static void Init() => ClearInlineIconSetting();

    public static void ClearInlineIconSetting() => TextViews.ClearIcons();

    public static void AddInlineIconSetting(string tag, byte[] picture) => TextViews.AddIcon(tag, picture);

    public static void Update(string removes, string layouts, string texts)
    {
        foreach (var message in Json.Read<string[]>(removes) ?? [])
            if (Json.Read<NativeTextService.RemoveRequest>(message) is { type: 0 } request) TextViews.Remove(request.id);

        foreach (var message in Json.Read<string[]>(texts) ?? [])
            if (Read(message) is { } text)
            {
                if (text.active) TextViews.Show(text.id, WithIcons(text), Style(text));
                else TextViews.Remove(text.id);
            }
    }

    public static float GetDisplayWidth(string text) =>
        Read(text) is { } param ? TextLayout.Measure(WithIcons(param), Style(param) with { Wrap = false }).X : NotMeasurable;

    public static float GetDisplayHeight(string text, float width, float height) =>
        width > 0 && Read(text) is { } param
            ? TextLayout.Measure(WithIcons(param), Style(param) with { Overflow = Overflow.Spill }, width).Y
            : NotMeasurable;

    /// <param name="quality">0 to 100 for a JPEG, -1 for a PNG.</param>
    public static byte[]? CreateViewImage(string text, float width, float height, int quality) =>
        Read(text) is { } param && TextViews.ToImage(WithIcons(param), Style(param), new(width, height), quality) is { Length: > 0 } image
            ? image
            : null;

    public static void Destroy() => ClearInlineIconSetting();

    static NativeText.AndroidTextParam? Read(string message) => Json.Read<NativeText.AndroidTextParam>(message);

    static TextStyle Style(NativeText.AndroidTextParam text) => new()
    {
        Size = text.font_size * Density,
        LineSpacing = text.line_spacing,
        Wrap = !text.single_line,
        Phrases = false,
        Align = NativeText.FromAndroidGravity(text.gravity),
        Color = FromIntARGB(text.color),
        Background = FromIntARGB(text.backgroundColor),
        Overflow = text.truncate_height ? Overflow.Cut : Overflow.Spill,
        Icons = text.inline_icon_params.Length > 0,
    };

    /// <summary>Puts the tags back to the characters that stand for them.</summary>
    static string WithIcons(NativeText.AndroidTextParam text)
    {
        var whole = text.text;
        for (var i = text.inline_icon_params.Length - 1; i >= 0; i--)
        {
            var icon = text.inline_icon_params[i];
            whole = whole.Remove(icon.index, 1).Insert(icon.index, icon.key);
        }
        return whole;
    }

    static Color FromIntARGB(int color) => new Rgba((byte)(color >> 16), (byte)(color >> 8), (byte)color, (byte)(color >> 24));
}
