namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.MemoriesPhotoSetting;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Whose photos a player's avatars may appear in, as the client sent it; what isn't there is on.</summary>
public sealed class PhotoSettings : Document
{
    public MemoriesPhotoSettingInfo Info { get; set; } = new();

    /// <summary>Whether another player's avatars may appear in the acting player's photos.</summary>
    public static bool MayShow(Call call, long other)
    {
        var friendship = Friendships.With(call, other);
        var kind = friendship.Status != FriendStatus.Friend ? MemoriesPhotoSettingType.NotFriend
            : call.Now - friendship.Since < Time.Day ? MemoriesPhotoSettingType.FriendLt24H
            : MemoriesPhotoSettingType.Friend;
        return Blocks.Sees(call, other)
            && (!call.Get<PhotoSettings>(other).Info.SettingTypeMap.TryGetValue(kind.WireName(), out var isOn) || isOn);
    }
}
