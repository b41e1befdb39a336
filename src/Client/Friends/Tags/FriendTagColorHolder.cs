namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The two colours of each friend tag, as the settings master has them. All chips share the one asset.</summary>
public sealed class FriendTagColorHolder : Thing
{
    FriendTagColor[] overrideItems = [];

    /// <summary>White for a tag without colours.</summary>
    public (Color First, Color Second) Get(FriendTagID tag) => Array.Find(overrideItems, item => item.TagId == tag) is { } found
        ? (found.FirstColor.ToColor(), found.SecondColor.ToColor())
        : (Color.White, Color.White);

    public void UpdateItemsBy(FriendSetting? friendSetting) => overrideItems = [.. friendSetting?.FriendTagColorList ?? []];
}
