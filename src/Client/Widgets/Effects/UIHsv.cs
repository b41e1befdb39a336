namespace Varnel.Ostrel;

/// <summary>Turns the colours of a graphic. Those that share its material turn with it.</summary>
public sealed class UIHsv : Component
{
    [FromTemplate] float hue;
    [FromTemplate] float saturation = 1;
    [FromTemplate] float brightness = 1;

    public Drawable Graphic => field ??= Node.Get<Drawable>()!;
    public Material Mat => Graphic.Material ??= new("UI/Hsv");

    /// <summary>In degrees.</summary>
    public float Hue { get => hue; set => Mat.Set("_Hue", hue = Math.Clamp(value, 0, 360)); }
    public float Saturation { get => saturation; set => Mat.Set("_Sat", saturation = Math.Clamp(value, 0, 1)); }

    /// <summary>Up to three times as bright.</summary>
    public float Brightness { get => brightness; set => Mat.Set("_Val", brightness = Math.Clamp(value, 0, 3)); }

    public void SetHsv(float h, float s, float b)
    {
        Hue = h;
        Saturation = s;
        Brightness = b;
    }
}
