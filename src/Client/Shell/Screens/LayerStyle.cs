namespace Varnel.Ostrel;

/// <summary>How a screen comes and goes, and whether a curtain covers what lies below it.</summary>
public enum LayerStyle
{
    /// <summary>No motion, no curtain.</summary>
    Plain,

    /// <summary>Scales in over a curtain.</summary>
    Popup,

    /// <summary>Rises from the bottom over a curtain.</summary>
    Sheet,

    /// <summary>Rises from the bottom.</summary>
    Page,

    /// <summary>Slides in from the right.</summary>
    Side,

    /// <summary>Slides in from the top.</summary>
    Header,

    /// <summary>Fades in.</summary>
    Fade,

    /// <summary>Sinks a little while it fades in.</summary>
    Toast,
}
