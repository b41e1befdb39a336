namespace Varnel.Ostrel.Events;

/// <summary>A board's settings for the text that tells how to leave it.</summary>
public sealed class LoginBonusLayerConfig
{
    public string attention_text = "";
    public int[] attention_color = [];

    public Color AttentionColor =>
        attention_color is [var r, var g, var b, var a] ? new(r / 255f, g / 255f, b / 255f, a / 255f) : Color.White;

    public static LoginBonusLayerConfig Parse(string json) => Json.Read<LoginBonusLayerConfig>(json) ?? new();
}
