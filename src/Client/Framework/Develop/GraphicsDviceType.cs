/*
 * Gives the device's graphics description as a readable value.
 */
namespace Corvel.Develop;

public sealed class GraphicsDviceType : IContent<string>
{
    public string GetValue() => Device.Graphics;
}
