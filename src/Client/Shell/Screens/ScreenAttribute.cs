namespace Varnel.Ostrel;

using System.Reflection;
using static LayerTransitionType;

/// <summary>Declares a screen's template, layer and transition, so that <c>OpenAsync&lt;T&gt;()</c> can open it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ScreenAttribute(SubLayerType key, LayerType layer, LayerStyle style = LayerStyle.Plain) : Attribute
{
    static readonly Dictionary<LayerStyle, (LayerTransitionType In, LayerTransitionType Out, bool Curtain)> Styles = new()
    {
        [LayerStyle.Plain] = (NONE, NONE, false),
        [LayerStyle.Popup] = (SCALE_IN, SCALE_OUT, true),
        [LayerStyle.Sheet] = (BOTTOM_IN, BOTTOM_OUT, true),
        [LayerStyle.Page] = (BOTTOM_IN, BOTTOM_OUT, false),
        [LayerStyle.Side] = (RIGHT_IN, RIGHT_OUT, false),
        [LayerStyle.Header] = (TOP_IN, TOP_OUT, false),
        [LayerStyle.Fade] = (FADE_IN, FADE_OUT, false),
        [LayerStyle.Toast] = (TOP_IN_FADE_IN, TOP_OUT_FADE_OUT, false),
    };

    static readonly Dictionary<Type, ScreenAttribute> known = [];

    /// <summary>The style alone, for a base class or a class with several templates.</summary>
    public ScreenAttribute(LayerStyle style) : this(SubLayerType.None, LayerType.Middle, style) { }

    public SubLayerType Key => key;
    public LayerType Layer => layer;

    /// <summary>Opening it again makes another one, instead of bringing the open one to the front.</summary>
    public bool Overlap { get; init; }

    internal LayerTransitionType In => Styles[style].In;
    internal LayerTransitionType Out => Styles[style].Out;
    internal bool Curtain => Styles[style].Curtain;

    public static ScreenAttribute Of(Type screen)
    {
        if (!known.TryGetValue(screen, out var declared))
            known[screen] = declared = screen.GetCustomAttribute<ScreenAttribute>() ?? new(LayerStyle.Plain);
        return declared;
    }
}
