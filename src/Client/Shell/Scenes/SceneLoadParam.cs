/*
 * Holds the colour, durations and fade types that SceneHandler reads during a switch. The
 * constructors pass on to one another, down to the one that takes only a colour and useLayer; what
 * none of them sets keeps its initial value, 0.25 for the durations.
 */
namespace Varnel.Ostrel;

/// <summary>What a scene switch looks like.</summary>
public sealed record SceneLoadParam
{
    public static readonly Color DefaultFadeColor = FadeLayer.DefaultFadeColor;
    /// <summary>
    /// Stays below DefaultFadeColor: static fields are initialised in textual order, and this one
    /// reads it.
    /// </summary>
    public static readonly SceneLoadParam DefaultLoadParam = new(DefaultFadeColor);

    public SceneLoadParam(Color color, bool useLayer = true)
    {
        Color = color;
        UseLayer = useLayer;
    }

    public SceneLoadParam(float inDuration, float outDuration, Color color, bool useLayer) : this(color, useLayer)
    {
        InDuration = inDuration;
        OutDuration = outDuration;
    }

    /// <summary>
    /// A duration of 0.5 ends up in both InDuration and OutDuration, with the default colour and
    /// UseLayer true.
    /// </summary>
    public SceneLoadParam(float duration, FadeType inType, FadeType outType) : this(DefaultFadeColor, duration, inType, outType) { }

    public SceneLoadParam(Color color, float duration, FadeType inType, FadeType outType)
        : this(color, duration, useLayer: true, inType, outType) { }

    public SceneLoadParam(Color color, float duration, bool useLayer, FadeType inType, FadeType outType)
        : this(duration, duration, color, useLayer)
    {
        InType = inType;
        OutType = outType;
    }

    public Color Color { get; }
    public float InDuration { get; } = 0.25f;
    public float OutDuration { get; } = 0.25f;

    /// <summary>Shows the connecting indicator during the load.</summary>
    public bool UseLayer { get; }
    public FadeType InType { get; }
    public FadeType OutType { get; }
}
