namespace Engine;

/// <summary>A component that defines where a thing in the world takes taps; its pictures may reach further.</summary>
public interface ITapArea
{
    /// <summary>In the world.</summary>
    Rect TapArea { get; }
}
