namespace Varnel.Ostrel;

/// <summary>Follows only drags: a press on the track doesn't move the knob there.</summary>
public sealed class Q7Slider : Slider
{
    public override void OnPress(Touch touch) { }
}
