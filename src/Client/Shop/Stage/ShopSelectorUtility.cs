namespace Varnel.Ostrel.Shop;

using Corvel.Asset;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>What all detail screens do on the stage: play a room item's animation, a record, or the shop's music.</summary>
public sealed class ShopSelectorUtility(
    ShopAvorinController avorinController, ShopPotItemHolder potItemHolder, IItemMasterHolder itemMaster, AnimationWaiter animWaiter,
    AssetWaiter<Node> potItemWaiter, SoundHandler soundHandler, Func<SceneType, EventBgmType, string> getEventBgmPath)
{
    const float SampleSeconds = 4;
    const int IconMilliseconds = 2000;

    static readonly AnimationType[] PreLoadAnimations =
    [
        AnimationType.Idle, AnimationType.Turn, AnimationType.Refuse, AnimationType.Walk, AnimationType.Run, AnimationType.CareJump,
        AnimationType.CareLanding,
    ];

    TimelineObjectAnimation? objectAnimation;

    /// <summary>Taking its item away ends an animation without a word.</summary>
    PotObject? animatedObject;

    public ShopAvorinController Avorin => avorinController;
    public ShopPotItemHolder Pot => potItemHolder;

    /// <summary>An animation begun by <c>PlayTimelineObject</c> runs.</summary>
    public bool PlayingTimelineObject => objectAnimation is not null && animatedObject.Live() is not null;

    public Task PreloadAnimationAsync(params IEnumerable<DressupAvorin> avorins) =>
        animWaiter.PreloadAsync(avorins.SelectMany(avorin => avorin.GetAnimationPaths(PreLoadAnimations)));

    public bool HasTimelineObject() => Pot.FindTimelineObject() is not null;

    public bool HasSoundItemObject() => Pot.FindSoundItemObject() is not null;

    /// <summary>Plays any room item's animation to its end. It doesn't count as playing, and can't be stopped.</summary>
    public async Task PreviewTimelineObject()
    {
        if (Pot.FindTimelineObject() is not { } potObject || CastPair() is not { } animation) return;

        var hasEnded = false;
        animation.PlayForce(potObject, () => hasEnded = true);
        await Wait.Until(() => hasEnded || potObject.Live() is null);
    }

    public void PlayTimelineObject(string itemId) => PlayTimelineObject(Pot.FindTimelineObject(itemId));

    /// <summary>Does nothing while another one plays.</summary>
    public void PlayTimelineObject(PotObject? potObject)
    {
        if (PlayingTimelineObject || potObject?.IsTimelineObject() != true || CastPair() is not { } animation) return;

        objectAnimation = animation;
        animatedObject = potObject;
        animation.Play(potObject, longPlay: false, () => Forget(animation));
    }

    public async Task WaitTimelineObject() => await Wait.Until(() => !PlayingTimelineObject);

    public async Task StopTimelineAsync()
    {
        if (!PlayingTimelineObject) return;

        var animation = objectAnimation!;
        await animation.StopAsync(force: true);
        Forget(animation);
    }

    /// <summary>Whether the item would take the slot of the one that plays.</summary>
    public bool NeedReplaceForTimelineObject(string itemId, ItemType itemType) =>
        PlayingTimelineObject && animatedObject!.ItemId != itemId && animatedObject.ItemType == itemType;

    public void PlayShopBgm(EventBgmType defaultEventBgmType, BgmType bgmType) =>
        soundHandler.PlayBgm(MusicKey(defaultEventBgmType, bgmType));

    /// <summary>Plays the room's record, if it has one.</summary>
    /// <param name="checkPlayerItem">Only if the room has a player, too.</param>
    public SoundItemObject? PreviewSoundItemObject(bool checkPlayerItem)
    {
        if (checkPlayerItem && !Pot.HasPlayerItem() || Pot.FindSoundItemObject() is not { } record) return null;

        soundHandler.PlayBgm(record.SoundAsset, record.PreviewStartAt, restartClipAfterLoop: true);
        return record;
    }

    /// <summary>Plays the room's record, or else the shop's music.</summary>
    public SoundItemObject? PreviewSoundItemObject(bool checkPlayerItem, EventBgmType defaultEventBgmType, BgmType bgmType)
    {
        if (PreviewSoundItemObject(checkPlayerItem) is { SoundAsset: not null } record) return record;

        PlayShopBgm(defaultEventBgmType, bgmType);
        return null;
    }

    /// <summary>A few seconds of the room's record, then the shop's music.</summary>
    public SoundItemObject? PreviewSoundItemObjectOneShot(EventBgmType defaultEventBgmType, BgmType bgmType)
    {
        var record = Pot.FindSoundItemObject();
        if (record is null) PlayShopBgm(defaultEventBgmType, bgmType);
        else PlaySample(record, MusicKey(defaultEventBgmType, bgmType));
        return record;
    }

    /// <summary>The same for a record that isn't in the room.</summary>
    public void PreviewSoundItemObjectOneShot(string itemId, EventBgmType defaultEventBgmType, BgmType bgmType) =>
        PlaySampleAsync(itemId, MusicKey(defaultEventBgmType, bgmType)).Forget(Pot.Gone);

    /// <summary>Lets the room's player show for a moment what it plays.</summary>
    public void UpdatePlayerItemObject(SoundItemObject? currentSoundItem)
    {
        if (Pot.FindDecoLeftObject() is not { } player) return;

        if (currentSoundItem is null || !Pot.IsPlayerItem(player.ItemId))
        {
            player.ShowIcon(false);
            player.CancelFadeOut();
        }
        else if (itemMaster.GetOrDefault(currentSoundItem.ItemId) is { } record)
        {
            player.UpdateShopScenePlayerItem(record);
            player.ShowIcon(true);
            player.FadeOutIcon(IconMilliseconds);
        }
    }

    TimelineObjectAnimation? CastPair() => Avorin.GetAvorins() is [var first, var second, ..] ? new([first, second]) : null;

    void Forget(TimelineObjectAnimation animation)
    {
        if (objectAnimation == animation) objectAnimation = null;
    }

    string MusicKey(EventBgmType eventType, BgmType bgmType) =>
        bgmType == BgmType.Lootbox ? getEventBgmPath(SceneType.Shop, eventType) : bgmType.ToName();

    async Task PlaySampleAsync(string itemId, string thenKey)
    {
        var template = await potItemWaiter.LoadAsync(itemId, "").FirstOrDefaultAsync(cancellationToken: Pot.Gone);
        if (template?.Get<SoundItemObject>() is { } record) PlaySample(record, thenKey);
    }

    void PlaySample(SoundItemObject record, string thenKey) =>
        soundHandler.PlayBgmOneShot(record.SoundAsset, record.PreviewStartAt, record.PreviewStartAt + SampleSeconds, thenKey);
}
