/*
 * Switches two nodes oppositely, so that after a Set exactly one of them is active.
 */
namespace Varnel.Ostrel;

/// <summary>Shows one of two things.</summary>
public sealed class ToggledGraphic : Component
{
    [FromTemplate] Node imageOn = null!;
    [FromTemplate] Node imageOff = null!;

    public void Set(bool flag)
    {
        imageOn.Active = flag;
        imageOff.Active = !flag;
    }
}
