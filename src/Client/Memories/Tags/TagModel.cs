/*
 * Loads tags over the network and holds them in three lists: picked up, all official and last
 * searched. The pickup and search lists are replaced by a load, while the official one grows page
 * by page.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;

/// <summary>The tags that can be chosen. Each load answers null if its call fails.</summary>
public sealed class TagModel(INetworkHandler network)
{
    const int PageSize = 50;

    static readonly TimeSpan pickupLife = TimeSpan.FromMinutes(10);

    DateTime pickupTime;
    string searchKey = "";

    public TagList? PickupList { get; private set; }
    public TagList? OldOfficialList { get; private set; }
    public TagList? SearchList { get; private set; }

    public async Task<TagList?> LoadPickupTagAsync()
    {
        // Served from memory for under ten minutes; after that, a failed call returns null but
        // leaves the old PickupList in place.
        if (PickupList != null && TimeUtility.CurrentUtc - pickupTime < pickupLife) return PickupList;
        if (await network.TryCallAsync(to => new Tag.TagClient(to).GetPickListAsync(new Empty())) is not { } reply) return null;

        pickupTime = TimeUtility.CurrentUtc;
        return PickupList = new TagList().Add(reply.TagList);
    }

    /// <summary>One more page of all official tags.</summary>
    public async Task<TagList?> LoadOldOfficialTagAsync()
    {
        // The number of tags held gives the offset: none asks from 0, 50 from 50.
        var page = new ListParam { Offset = OldOfficialList?.List.Count ?? 0, Limit = PageSize };
        var reply = await network.TryCallAsync(to => new Tag.TagClient(to).GetOfficialTagListAsync(page));
        return reply == null ? null : (OldOfficialList ??= new()).Add(reply.TagList);
    }

    public async Task<TagList?> SearchTagAsync(string key)
    {
        if (SearchList != null && key == searchKey) return SearchList;

        var request = new TagParam { SearchText = key, ListParam = new() { Limit = PageSize } };
        var reply = await network.TryCallAsync(to => new Tag.TagClient(to).GetSearchListAsync(request), repeatable: true);
        searchKey = key;
        // A failure clears SearchList, so the same key is asked for again instead of being
        // answered from memory.
        return SearchList = reply == null ? null : new TagList().Add(reply.TagList);
    }

    public void Clear() => PickupList = OldOfficialList = SearchList = null;
}
