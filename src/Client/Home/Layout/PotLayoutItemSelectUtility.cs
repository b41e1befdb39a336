namespace Varnel.Ostrel.Home;

using Corvel.Asset;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>What moves and sounds in the layout editor's room: the avatars, their play with one item at a time, and the music.</summary>
/// <param name="getPotLayoutBgmPath">The music that plays without a record.</param>
public sealed class PotLayoutItemSelectUtility(
    SoundHandler soundHandler,
    AssetWaiter<Node> potItemLoader,
    PotLayouter potLayouter,
    Avorin[] avorins,
    PotLayoutSideMenu potLayoutSideMenu,
    Func<string> getPotLayoutBgmPath)
{
    const float PreviewSeconds = 4;

    TimelineObjectAnimation? objectAnimation;
    bool isHide;

    /// <summary>Lets the avatars jump out of the room, or land in it again.</summary>
    public void PotAvorinONOFF(bool active)
    {
        isHide = !active;
        foreach (var avorin in avorins)
        {
            if (active) avorin.SetSafeActive(true);
            avorin.Animation.Play(active ? AnimationType.CareLanding : AnimationType.CareJump, loop: false, () => Rest(avorin));
        }
    }

    public void SetPotAvorinPosZ(float z)
    {
        foreach (var avorin in avorins)
        {
            avorin.PauseSpringBones();
            avorin.Node.WorldPosition = avorin.Node.WorldPosition with { Z = z };
            avorin.ResumeSpringBones();
        }
    }

    /// <summary>Empty while the avatars play with nothing.</summary>
    public string GetPlayingItemId() => objectAnimation?.CurrentItemId ?? "";

    public void PlayTimelineObject(string itemId)
    {
        if (potLayouter.Find(itemId) is { } placed) PlayTimelineObject(placed);
    }

    /// <summary>Does nothing while the avatars are away or at play, nor with an item that has no timeline.</summary>
    public void PlayTimelineObject(IPotObject potObject)
    {
        if (isHide || objectAnimation != null || !potObject.IsTimelineObject()) return;

        objectAnimation = new(avorins, potLayoutSideMenu.EnablePelorinoONOFFButton);
        objectAnimation.Play(potObject, longPlay: false, EndPlay);
    }

    /// <summary>Ends when the avatars stand in the room again.</summary>
    public async Task StopTimelineAsync()
    {
        if (objectAnimation is null) return;

        await objectAnimation.StopAsync(force: true);
        EndPlay();
    }

    /// <summary>Whether this item would take the slot of the one that the avatars play with.</summary>
    public bool NeedReplaceForTimelineObject(string itemId, ItemType type) =>
        objectAnimation is { } playing && playing.CurrentItemId != itemId && playing.CurrentType == type;

    /// <summary>Plays the placed record if the room has a player for it, and returns it. Otherwise the usual music plays.</summary>
    public SoundItemObject? GetAndPlaySoundItem()
    {
        if (potLayouter.GetSoundItemObject() is { SoundAsset: { } music } record && potLayouter.HasPlayerItem())
        {
            soundHandler.PlayBgm(music);
            return record;
        }
        soundHandler.PlayBgm(getPotLayoutBgmPath());
        return null;
    }

    /// <summary>Plays a few seconds of a record that isn't placed.</summary>
    public async Task PlaySoundItemOneShot(string itemId, CancellationToken token)
    {
        var template = await potItemLoader.LoadAsync(itemId, "").FirstAsync(token);
        if (template?.Get<SoundItemObject>() is not { } record) return;

        var start = Math.Max(0, record.PreviewStartAt);
        soundHandler.PlayBgmOneShot(record.SoundAsset, start, start + PreviewSeconds, getPotLayoutBgmPath());
    }

    void EndPlay()
    {
        objectAnimation = null;
        foreach (var avorin in avorins) Rest(avorin);
    }

    void Rest(Avorin avorin)
    {
        if (isHide) avorin.SetSafeActive(false);
        else if (objectAnimation is null) avorin.Animation.Play(AnimationType.Idle, loop: true);
    }
}
