namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

// The music of a lived-in room, and the balloons of its player and its tree.
public sealed partial class PotLayouter
{
    const int MusicTitleMilliseconds = 2000;

    bool iconsHidden;

    /// <summary>Plays the record in the room's player, else the given music.</summary>
    public void StartMusic(string usualMusic)
    {
        var record = GetSoundItemObject();
        GetDecoLeftObject()?.UpdatePotSceneStatus(record == null ? null : itemMaster?.GetOrDefault(record.ItemId));
        if (record?.SoundAsset is { } music && HasPlayerItem()) soundHandler?.PlayBgm(music);
        else soundHandler?.PlayBgm(usualMusic);
    }

    /// <summary>Shows the title of the record for a moment, if there is one.</summary>
    public void ShowMusicTitle()
    {
        if (!HasSoundItemObject() || GetDecoLeftObject() is not { } player) return;

        player.ShowIcon(true);
        player.FadeOutIcon(MusicTitleMilliseconds);
    }

    public void AllowMusicTitle(bool allow)
    {
        if (HasSoundItemObject()) GetDecoLeftObject()?.HideIcon(!allow || iconsHidden);
        else GetDecoLeftObject()?.ShowIcon(false);
    }

    /// <summary>While the player has put the interface away.</summary>
    public void HideIcons(bool hide)
    {
        iconsHidden = hide;
        (Find(ItemType.Tree) as TreeObject)?.HideIcon(hide);
        if (GetDecoLeftObject() is not { } player) return;

        player.ShowIcon(false);
        player.CancelFadeOut();
        player.HideIcon(hide);
    }
}
