namespace Engine;

enum WindowEventKind
{
    Press, Move, Release, Wheel,

    /// <summary>A touchpad's swipe to the side, or a wheel that tilts. Positive is to the left.</summary>
    WheelSideways,

    /// <summary>The right button, which plays three fingers.</summary>
    PressThree, ReleaseThree,

    /// <summary>A key by its name, such as "Left", "Enter" or "Ctrl+C".</summary>
    Key,

    /// <summary>Committed text.</summary>
    Text,

    /// <summary>The text that an input method is still composing, with its marked part.</summary>
    Composition,

    Focus, Blur, Quit,
}
