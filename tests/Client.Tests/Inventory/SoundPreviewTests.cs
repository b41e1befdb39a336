/*
 * Checks the sound preview in the item detail popup: its slider sets the position in the music,
 * and closing brings back what played before. The test uses its own SoundHandler and
 * ItemDetailService on top of an ItemPhone, with a fixed Record node in place of a loaded item.
 */
namespace Client.Tests.Inventory;

using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using static Client.Tests.Items.ItemTable;

public sealed class SoundPreviewTests
{
    [Theory]
    [InlineData("se_start")]
    [InlineData("")]
    public void The_preview_follows_its_slider_and_gives_way_to_what_played_before(string earlier)
    {
        using var game = new ItemPhone();
        var phone = game.Phone;
        var included = game.Online.Await(Bundle.Builtin.LoadAsync<IncludeSoundAssets>("Config/IncludeSoundAssets"))!;
        var clips = new SoundWaiter();
        // The sound effects are stored under the Bgm group, so PlayBgm can find "se_start" as the
        // earlier piece.
        clips.SetCache(SoundGroup.Bgm, included.SeAssets);
        using var sound = new SoundHandler(new Node("sounds"), clips, new(""), 1, 1, 1, 1);
        var record = new Node("record");
        var music = record.Add<Record>().SoundAsset = included.BgmAssets.Single();
        using var detail = new ItemDetailService(game.App, sound, _ => Observable.Return<Node?>(record));
        sound.PlayBgm(earlier);
        phone.Run(0.2);

        detail.OpenPlaySoundItemPopup(game.Item(Bed).Master!);
        phone.Run(1);
        // Opening the popup again while the preview plays must not make the preview itself the
        // piece to return to.
        detail.OpenPlaySoundItemPopup(game.Item(Bed).Master!);
        var track = phone.Find("slider")!.Value;
        // Letting go at the centre of the track has to give half of the clip, within 0.03.
        phone.Drag(track.Center with { X = track.Left + 5 }, track.Center);
        phone.Run(0.2);
        Assert.Equal(music.Name, sound.CurrentBgmClipName);
        Assert.Equal(0.5f, sound.CurrentBgmNormalizedProgress.CurrentValue.Clip, 0.03f);

        game.Tap("closeBtn");
        Assert.Equal(earlier, sound.CurrentBgmClipName);
    }

    sealed class Record : Component, ISoundItem
    {
        public AudioClip? SoundAsset { get; set; }
    }
}
