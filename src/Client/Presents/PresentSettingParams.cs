namespace Varnel.Ostrel.Presents;

/// <summary>The friend with whom the gift screen opens.</summary>
/// <param name="Badge">The item id of the friend's fruit badge.</param>
public readonly record struct PresentSettingParams(
    string FriendMycode, string FriendName, string Pelorin1ThumUrl, string Pelorin2ThumUrl, string Badge);
