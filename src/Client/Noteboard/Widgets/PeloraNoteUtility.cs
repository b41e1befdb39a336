namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Proto;

public static class PeloraNoteUtility
{
    static readonly Dictionary<ReactionType, string> InlineIconKeys = new()
    {
        [ReactionType.MusicalNote] = "note",
        [ReactionType.Star] = "star",
        [ReactionType.Clover] = "flower",
        [ReactionType.Fruits2] = "nuts",
        [ReactionType.Good] = "good",
        [ReactionType.Love2] = "heart",
    };

    /// <summary>What stands for a stamp inside a text; empty for the older stamps.</summary>
    public static string GetInlineIconTagText(ReactionType type) =>
        InlineIconKeys.TryGetValue(type, out var key) ? NativeTextInlineIconCalculator.GetTagSurroundsText(key) : "";

    public static void ShowWriter(this PlayerPlate plate, PeloraNoteData entry) =>
        plate.Show(entry.Nickname, entry.AvorinThumbUrl1, entry.AvorinThumbUrl2, entry.BadgeItemId, entry.MyCode);

    /// <summary>A server time as the board shows it, in the device's zone.</summary>
    public static string FormatTime(long serverTime) =>
        TimeExtention.Local(serverTime).FormatTimeYYYYMD_HHMM();
}
