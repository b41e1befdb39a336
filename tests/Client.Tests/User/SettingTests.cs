/*
 * Checks that push and photo settings reach the server and that a model which hasn't loaded them
 * yet does no harm to what is stored there. A second model on the same network plays another
 * device: it starts without the first one's values, so what it loads or changes shows the server's
 * state. Push settings must be loaded before they can be changed, whereas photo settings may be
 * changed first.
 */
namespace Client.Tests.User;

using Varnel.Ostrel;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

public sealed class SettingTests : PlayerTests
{
    [Fact]
    public void Push_settings_are_saved_only_once_known()
    {
        var settings = User.NotificationSettingEntity;
        // Before the load this change is dropped: the update returns false, no call goes out, and
        // Care is still true once loaded.
        settings.SetSetting(PushType.Care, false);
        Assert.False(Online.Await(User.UpdateNotificationSettingAsync()));
        Assert.Equal("", Online.Calls);

        Online.Await(settings.LoadSettingAsync());
        Assert.True(settings.PushTypeSetting[PushType.Care]);
        settings.SetSetting(PushType.Care, false);
        settings.SetSettingBlockTime(23, 30, true);
        Assert.True(Online.Await(User.UpdateNotificationSettingAsync()));
        // Only FruitSharing changes in the second save; the other model must still find Care off
        // from the first.
        settings.SetSetting(PushType.FruitSharing, false);
        Assert.True(Online.Await(User.UpdateNotificationSettingAsync()));

        var other = new UserNotificationSettingModel(Online.Network);
        Online.Phone.Run(0.3);
        Online.Await(other.LoadSettingAsync());
        Assert.Equal(
            (false, false, 23, 30),
            (other.PushTypeSetting[PushType.Care], other.PushTypeSetting[PushType.FruitSharing], other.BlockTimeSetting.StartAtHr,
                other.BlockTimeSetting.StartAtMin));
    }

    [Fact]
    public void A_photo_setting_changed_before_the_load_leaves_the_others_as_the_server_has_them()
    {
        const MemoriesPhotoSettingType Friend = MemoriesPhotoSettingType.Friend, NewFriend = MemoriesPhotoSettingType.FriendLt24H,
            Stranger = MemoriesPhotoSettingType.NotFriend;
        User.PhotoSetting.SetSetting(Stranger, false);
        Assert.True(Online.Await(User.PhotoSetting.UpdateSettingAsync()));

        var other = new PhotoSettingModel(Online.Network);
        // This model knows nothing of Stranger being off, so its save must not switch that back
        // on.
        other.SetSetting(Friend, false);
        Online.Phone.Run(0.3);
        Assert.True(Online.Await(other.UpdateSettingAsync()));

        Online.Phone.Run(0.3);
        Online.Await(User.PhotoSettingEntity.LoadSettingAsync());
        Assert.All((MemoriesPhotoSettingType[])[Friend, NewFriend, Stranger], type =>
            Assert.False(User.PhotoSetting.MemoriesPhotoTypeSetting[type]));
        // Turning NewFriend on brings Friend on with it, though Friend was off a moment before.
        User.PhotoSetting.SetSetting(NewFriend, true);
        Assert.True(User.PhotoSetting.MemoriesPhotoTypeSetting[Friend]);
    }
}
