/*
 * Builds the JSON messages that describe a text's content and layout, and converts colors and
 * alignments to numbers. The GetTextJson overloads all end in the last one, which fills the shared
 * textParam and writes it out at once, so its fields are good only until the next call. Icon tags
 * are found by SplitText and sent as a list beside the text.
 */
namespace Corvel.UI;

partial class NativeText
{
    const string IconPlace = "・";

    // By alignment. The centred ones are no plain sums of a horizontal and a vertical part.
    static readonly int[] gravities = [51, 65, 53, 19, 11, 21, 83, 97, 85];

    readonly AndroidTextParam textParam = new();
    readonly NativeLayout layout = new();

    public string GetLayoutJson() => layout.GetLayoutJson(0, Id, parentId, Box, IsFit());

    public string GetTextJson() => GetTextJson(defaultText, 1);

    public string GetTextJson(string value) => GetTextJson(value, 1);

    public string GetTextJson(float fontScale) => GetTextJson(defaultText, fontScale);

    public string GetTextJson(string value, float fontScale)
    {
        var pieces = enableInlineIcon ? NativeTextInlineIconCalculator.SplitText(value) : null;
        textParam.id = Id;
        textParam.active = displayEnable && Enabled && Node.Running;
        // Each tag becomes one IconPlace, and the icon indices below count in this replaced text,
        // not in value.
        textParam.text = pieces?.GetReplacedText(IconPlace) ?? value;
        textParam.font_size = nativeFontSize * fontScale;
        textParam.line_spacing = LineSpacing;
        textParam.single_line = !Wrap;
        textParam.gravity = ToAndroidGravity(Align);
        textParam.color = ToIntARGB(Color);
        // Alpha sits in the highest byte, so 0 is fully transparent.
        if (!IsRealTime) textParam.backgroundColor = renderType == RenderType.Png ? 0 : ToIntARGB(backgroundColor);
        textParam.truncate_height = !IsRealTime && Overflow != Overflow.Spill && Wrap;
        textParam.inline_icon_params = pieces == null ? []
            : [.. pieces.DataList.Where(piece => piece.IsContainsTag)
                .Select(piece => new InlineIconParam { index = piece.ReplacedStartIndex, key = piece.Text })];
        return Json.Write(textParam);
    }

    public static int ToIntARGB(Color color)
    {
        return Part(color.A) << 24 | Part(color.R) << 16 | Part(color.G) << 8 | Part(color.B);

        // Clamped, or a part above 1 would spill into its neighbour's bits. Opaque red gives
        // 0xFFFF0000, which is negative as an int.
        static int Part(float part) => (int)MathF.Round(Math.Clamp(part, 0, 1) * 255);
    }

    /// <summary>
    /// An alignment outside the table gives 0 instead of throwing.
    /// </summary>
    public static int ToAndroidGravity(Align alignment) => gravities.ElementAtOrDefault((int)alignment);

    /// <summary>
    /// The remainder is the column: 5 gives 2. Values out of range give 0.
    /// </summary>
    public static int ToIosTextAlignment(Align alignment) =>
        alignment is >= Align.TopLeft and <= Align.BottomRight ? (int)alignment % 3 : 0;

    /// <summary>
    /// IndexOf gives -1 for a number not in the table, which is raised to 0, the first alignment;
    /// 19 gives 3.
    /// </summary>
    internal static Align FromAndroidGravity(int gravity) => (Align)Math.Max(0, Array.IndexOf(gravities, gravity));

    /// <summary>A text on its way to the renderer.</summary>
    public sealed class AndroidTextParam
    {
        public int id;
        public bool active;
        public string text = "";
        public float font_size;
        public float line_spacing;
        public bool single_line;
        public int gravity;
        public int color;
        public int backgroundColor;
        public bool truncate_height;
        public InlineIconParam[] inline_icon_params = [];
    }

    public sealed class InlineIconParam
    {
        public int index;
        public string key = "";
    }
}
