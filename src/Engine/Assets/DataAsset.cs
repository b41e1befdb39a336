using System.Text;

namespace Engine;

/// <summary>
/// Any file of a bundle as it is, for formats that the game reads itself. It is asked for with its extension: "room/cells.csv".
/// </summary>
public sealed class DataAsset(byte[] bytes) : Thing
{
    public byte[] Bytes => bytes;

    public string Text => Encoding.UTF8.GetString(bytes);
}
