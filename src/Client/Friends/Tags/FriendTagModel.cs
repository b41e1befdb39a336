/*
 * Keeps a live count of friends for each tag and sends tag edits to the server. LoadListAsync
 * fills the counts, and AttachAsync, Regist and Unregist then adjust them locally, without loading
 * again. Names are read from and written to the account model, so there is one copy of them. Calls
 * that change something update local state only after the server has answered, so a failed call
 * leaves counts, names and relations as they were.
 */
namespace Varnel.Ostrel.Friends;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Friend;

/// <summary>The player's tags and how many friends carry each. Their names are the account's.</summary>
public sealed class FriendTagModel(INetworkHandler network, IUserAccountModel userAccount)
{
    /// <summary>
    /// Filled on demand by CountOf. A property stays in place once made, since views hold on to it.
    /// </summary>
    readonly Dictionary<FriendTagID, Property<int>> registCount = [];

    public ReadOnlyReactiveProperty<string> GetNameProperty(FriendTagID tag) => userAccount.GetFriendTagNameProperty(tag);

    public string NameOf(FriendTagID tag) => GetNameProperty(tag).CurrentValue;

    public ReadOnlyReactiveProperty<int> GetRegistCountProperty(FriendTagID tag) => CountOf(tag);

    public IEnumerable<FriendTagID> GetEnabledFriendTagIds() => userAccount.GetEnabledFriendTagInfos().Select(info => info.Id);

    /// <summary>The tags that a friend can be given.</summary>
    public List<(FriendTagID Tag, string Name)> GetChoices() =>
        [.. GetEnabledFriendTagIds().Where(tag => tag > FriendTagID.TagAll).Select(tag => (tag, NameOf(tag)))];

    /// <summary>Null when the call has failed.</summary>
    public async Task<List<FriendTagInfo>?> LoadListAsync()
    {
        if (await network.TryCallAsync(to => new Tag.TagClient(to).ListAsync(new Empty())) is not { } reply) return null;
        // Sets the value of the existing property rather than replacing it, so views that already
        // follow a count see the new one.
        foreach (var info in reply.TagList) CountOf(info.Id).Value = info.Cnt;
        return [.. reply.TagList.Select(info => new FriendTagInfo(info.Id, GetNameProperty(info.Id), CountOf(info.Id)))];
    }

    public async Task<bool> EditAsync(FriendTagID tag, string name)
    {
        // An unchanged name succeeds without a call, while an empty one fails without a call. The
        // order matters if the tag's name is already empty: saving that counts as success.
        if (name == NameOf(tag)) return true;
        if (name == "" || await network.TryCallAsync(to => new Tag.TagClient(to).EditAsync(new() { Id = tag, Name = name })) == null)
            return false;
        userAccount.UpdateFriendTagName(tag, name);
        return true;
    }

    public async Task<bool> AttachAsync(IReadOnlyCollection<ChangeTagParam> changes)
    {
        if (changes.Count == 0) return true;
        // One entry is sent per new tag, with the codes of all friends who get it: two friends
        // moving to one tag and a third to another make two entries with two codes and one.
        var groups = changes.GroupBy(change => change.AfterTag, change => change.Mycode);
        var request =
            new TagAttachParam { TagAttachList = { groups.Select(codes => new TagAttach { Id = codes.Key, MycodeList = { codes } }) } };
        if (await network.TryCallAsync(to => new Tag.TagClient(to).AttachAsync(request)) == null) return false;

        // Moves each friend from the old count to the new one, then sets the shared relation,
        // which updates the chips that follow that friend. BeforeTag must be the tag that the
        // friend was counted under, or the counts drift.
        foreach (var change in changes)
        {
            CountOf(change.BeforeTag).Value--;
            CountOf(change.AfterTag).Value++;
            Relation.With(change.Mycode).Tag.Value = change.AfterTag;
        }
        return true;
    }

    /// <summary>A friend with this tag is back in the lists.</summary>
    public void Regist(FriendTagID tag)
    {
        if (tag != FriendTagID.TagNone) CountOf(tag).Value++;
    }

    /// <summary>A friend with this tag has left the lists.</summary>
    public void Unregist(FriendTagID tag)
    {
        if (tag != FriendTagID.TagNone) CountOf(tag).Value--;
    }

    /// <summary>
    /// Gives the same property for a tag each time. An unknown tag starts at 0 and is stored at
    /// once, so a view may subscribe before the list is loaded.
    /// </summary>
    Property<int> CountOf(FriendTagID tag) => registCount.TryGetValue(tag, out var count) ? count : registCount[tag] = new(0);
}
