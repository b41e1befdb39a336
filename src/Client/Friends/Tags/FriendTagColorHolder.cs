namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The two colours of each friend tag, as the settings master has them. All chips share the one asset.</summary>
public sealed class FriendTagColorHolder : Thing
{
    FriendTagColor[] overrideItems = [];

    /// <summary>White for a tag without colours.</summary>
    public (Color First, Color Second) Get(FriendTagID tag) => Array.Find(overrideItems, item => item.TagId == tag) is { } found
        ? (ToColor(found.FirstColor), ToColor(found.SecondColor))
        : (Color.White, Color.White);

    public void UpdateItemsBy(FriendSetting? friendSetting) => overrideItems = [.. friendSetting?.FriendTagColorList ?? []];

    static Color ToColor(ProtoColor? color) =>
        color == null ? Color.White : new Rgba((byte)color.Red, (byte)color.Green, (byte)color.Blue, (byte)color.Alpha);
}
