namespace Engine;

/// <summary>Follows a finger from its touch to its release.</summary>
public sealed class PressGesture : Gesture
{
    private protected override void OnPress(in Touch touch) => Began.Raise(Unit.Default);

    private protected override void OnMove(in Touch touch) => Changed.Raise(Unit.Default);

    private protected override void OnRelease(in Touch touch) => Ended.Raise(Unit.Default);
}
