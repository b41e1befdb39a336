/*
 * Carries the friend and the items for the gift screen, each optional, with missing friend data
 * turned into empty strings so that readers needn't test for null.
 */
namespace Varnel.Ostrel.Presents;

/// <summary>What the gift screen opens with.</summary>
public sealed class PresentSetting(PresentSettingParams friend = default, IEnumerable<(string ItemId, int Count)>? items = null)
{
    public PresentSetting(IEnumerable<(string ItemId, int Count)> items) : this(default, items) { }

    /// <summary>
    /// Copied, so later changes to the caller's list don't reach the setting.
    /// </summary>
    public IReadOnlyList<(string ItemId, int Count)> ItemIdList { get; } = [.. items ?? []];

    /// <summary>Empty for none.</summary>
    public string FriendMycode { get; } = friend.FriendMycode ?? "";
    public string FriendName { get; } = friend.FriendName ?? "";
    public string Pelorin1ThumUrl { get; } = friend.Pelorin1ThumUrl ?? "";
    public string Pelorin2ThumUrl { get; } = friend.Pelorin2ThumUrl ?? "";
    public string Badge { get; } = friend.Badge ?? "";
}
