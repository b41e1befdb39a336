namespace Engine;

/// <summary>A component that tells where a thing in the world takes taps; its pictures may reach further.</summary>
public interface ITapArea
{
    /// <summary>In the world.</summary>
    Rect TapArea { get; }
}
