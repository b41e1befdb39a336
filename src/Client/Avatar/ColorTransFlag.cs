/*
 * Carries an item's colour settings from its template to the code that reads them. The switches
 * and BlendTex2 pass through unchanged; only the texts in m_colorSpecify are worked on, parsed
 * into one array of colours per entry.
 */
namespace Varnel.Ostrel.Avatar;

/// <summary>Which of the player's colours an item's pictures take.</summary>
public sealed class ColorTransFlag : Component
{
    public enum BlendTexture2 : byte { NONE, OUTLINE, MAX }

    public sealed class Item
    {
        [FromTemplate] public string[] colors = ["", ""];

        /// <summary>A text that is no colour gives a clear one.</summary>
        public Color[] Colors =>
            [.. colors.Select(text => Color.TryParse(text.StartsWith('#') ? text : "#" + text, out var color) ? color : Color.None)];
    }

    [FromTemplate] bool m_IsColorTrans;
    [FromTemplate] bool m_IsBodyAbsorb;
    [FromTemplate] bool m_IsHairAbsorb;
    [FromTemplate] bool m_IsHairSrcExt;
    [FromTemplate] bool m_IsEyeAbsorb;
    [FromTemplate] Item[] m_colorSpecify = [];
    [FromTemplate] BlendTexture2 m_BlendTex2 = BlendTexture2.OUTLINE;

    public bool IsColorTrans => m_IsColorTrans;
    public bool IsBodyAbsorb => m_IsBodyAbsorb;
    public bool IsHairAbsorb => m_IsHairAbsorb;
    public bool IsHairSrcExt => m_IsHairSrcExt;
    public bool IsEyeAbsorb => m_IsEyeAbsorb;
    public BlendTexture2 BlendTex2 => m_BlendTex2;
    public bool MultiColor => m_colorSpecify.Length > 0;
    /// <summary>
    /// Parsed at the first read and then kept, so later reads return the same arrays. A leading #
    /// is optional: "ff0000" is read as "#ff0000".
    /// </summary>
    public Color[][] ColorSpecify => field ??= [.. m_colorSpecify.Select(item => item.Colors)];
}
