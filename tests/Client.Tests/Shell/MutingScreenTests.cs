/*
 * Opens four screens that mute the avatars and closes them from the newest to the oldest, checking
 * that voice and character sounds stay at 0 until none is left.
 */
namespace Client.Tests.Shell;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Memories;

public sealed class MutingScreenTests
{
    [Fact]
    public void The_avatars_are_heard_again_when_the_last_of_several_muting_screens_has_gone()
    {
        using var game = new Play();
        var volume = game.App.Sound.Volume;
        AbstractSubLayer[] screens =
            [Open<FriendTagLayer>(), Open<WearListLayer>(), Open<AlbumListLayer>(), Open<AlbumReactionHistoryLayer>()];

        for (var i = screens.Length - 1; i >= 0; i--)
        {
            // Checked before each close, so the last round proves that a single remaining screen
            // still mutes.
            Assert.Equal((0, 0), (volume.Voice, volume.CharacterSe));
            screens[i].Close(force: i == 0);
            game.Phone.Run(0.5);
        }
        Assert.Equal((1, 1), (volume.Voice, volume.CharacterSe));

        T Open<T>() where T : AbstractSubLayer => game.Phone.Result(game.App.LayerHandler.OpenAsync<T>());
    }
}
