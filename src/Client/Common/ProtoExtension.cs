namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;

public static class ProtoExtension
{
    /// <summary>Transparent for a colour that the message lacks.</summary>
    public static Color ToColor(this ProtoColor? color) =>
        color == null ? Color.None : new Rgba((byte)color.Red, (byte)color.Green, (byte)color.Blue, (byte)color.Alpha);
}
