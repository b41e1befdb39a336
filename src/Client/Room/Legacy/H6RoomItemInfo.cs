namespace Varnel.Ostrel.Room;

/// <summary>Notes on an item's template which files its vector animation was made from.</summary>
public sealed class H6RoomItemInfo : Component
{
    [FromTemplate] string zqfPath = "";
    [FromTemplate] string[] pngPath = [];

    public string GetZqfFilePath() => zqfPath;

    public IReadOnlyList<string> GetPngFilePath() => pngPath;
}
