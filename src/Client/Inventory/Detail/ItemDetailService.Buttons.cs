/*
 * Answers the taps that don't depend on how the detail was opened: wish, search, copy, shop, tree
 * and music preview. Wire connects them to a layer, and each tap takes model.CurrentInfo at that
 * moment, so one wiring serves whichever items the layer shows in turn. Searching and going to a
 * tree close the detail, while copying leaves it open.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// The buttons that all variants share. They act on the item that is shown when they are tapped.
partial class ItemDetailService
{
    /// <summary>
    /// While it is null, taps on the wish button have no effect.
    /// </summary>
    Action<string>? onWish;
    /// <summary>
    /// Covers the time in which the sound is loading and the popup can't be found yet, so a second
    /// tap doesn't open a second popup.
    /// </summary>
    bool isOpeningPreview;

    void Wire(ItemDetailLayer layer)
    {
        On(layer.WishObservable, info => onWish?.Invoke(info.Common.Master.Id));
        On(layer.FindNoteObservable, info => Search(searchNote, info));
        On(layer.FindAlbumObservable, info => Search(searchAlbum, info));
        On(layer.SelectTreeObservable, SelectTree);
        On(layer.ItemNameCopyObservable, info => NameCopy(info.Common.Master.Name));
        On(layer.ShopNameCopyObservable, info => NameCopy(info.ShopInfo.StoreName));
        On(layer.GotoShopObservable, info => Start(GotoShopAsync(info.ShopInfo)));
        On(layer.PlaySoundItemObservable, info => OpenPlaySoundItemPopup(info.Common.Master));

        // Taps without a current detail are dropped, and the subscriptions end with the layer.
        void On(Observable<Unit> taps, Action<ItemDetailDisplayInfo> act) =>
            taps.Select(_ => model.CurrentInfo).WhereNotNull().Subscribe(act).AddTo(layer);
    }

    /// <summary>Plays a music item in place of the present music, until its popup closes.</summary>
    public void OpenPlaySoundItemPopup(ClientItemMst master)
    {
        if (!isOpeningPreview && LayerHandler.Find<PlaySoundItemPopup>() == null) Start(PreviewAsync(master));
    }

    void Search(Signal<string> place, ItemDetailDisplayInfo info)
    {
        // Listeners receive the id before the detail closes.
        place.Raise(info.Common.Master.Id);
        Close(force: false);
    }

    void NameCopy(string text)
    {
        Clipboard.Text = text;
        Service.Header.AddToast(ToastType.Check, "コピーしました", ToastTag.CopyClipboard);
    }

    void SelectTree(ItemDetailDisplayInfo fruit)
    {
        // A fruit without a known tree leaves its detail open.
        if (!TryGetTreeMaster(fruit.Common.Master, out var tree)) return;

        Close(force: false);
        // The tree's detail takes over what the fruit's allowed, so shop and search don't appear
        // where they were ruled out.
        Open(tree.Id, 0, fruit.ShopInfo.CanGotoShop, fruit.AllowSearch);
    }

    async Task GotoShopAsync(ItemDetailShopDisplayInfo shop)
    {
        if (shop.StoreType == StoreType.None) return;

        // A special shop also needs the tutorial to have come far enough; if it hasn't, the player
        // isn't asked to confirm.
        if (ApplicationService.IsSpecialShop(SceneType.Shop, shop.Scheme)
            && !Service.Tutorial.PassLevel(UserModel.Tutorial.IsOpenSpecialGacha)) return;

        var trip = new ShopTrip(LayerHandler, SceneHandler, TemporaryData);
        if (await trip.ConfirmAsync(LayerType.Middle)) trip.Go(shop.Scheme);
    }

    async Task PreviewAsync(ClientItemMst master)
    {
        isOpeningPreview = true;
        try
        {
            // Gives null when nothing is loaded, and then no popup opens. If the token is
            // cancelled the wait throws, and the finally block still frees the flag.
            var template = await loadRoomItem(master.Id).FirstOrDefaultAsync().WaitAsync(flows.Token);
            if (template?.Get<ISoundItem>()?.SoundAsset is { } clip) Preview(await OpenAsync<PlaySoundItemPopup>(), master, clip);
        }
        finally
        {
            isOpeningPreview = false;
        }
    }

    void Preview(PlaySoundItemPopup popup, ClientItemMst master, AudioClip clip)
    {
        // Read before the preview can start, since afterwards it would no longer name the music to
        // return to.
        var earlierMusic = sound.CurrentBgmClipName;
        popup.Setup(
            master,
            onPlaySoundItem: () =>
            {
                sound.ClearBgmPauseCache();
                sound.PlayBgm(clip, Position(), restartClipAfterLoop: true, force: true);
            },
            onPauseSoundItem: () => sound.PauseBgmLoop(),
            onDragPlaying: () => sound.PauseBgmLoop(fadeDuration: 0),
            onEndDragPlaying: () => sound.UnpauseBgmLoop(Position(), fadeDuration: 0),
            onClose: () =>
            {
                if (earlierMusic == "") sound.PauseBgmLoop(fadeDuration: 0);
                sound.ClearBgmPauseCache();
                sound.PlayBgm(earlierMusic, force: true);
            });

        // While the music is about to start it reports 0, which would flick the knob back.
        sound.CurrentBgmNormalizedProgress.Skip(1).Where(progress => popup.IsPlaying && progress.Clip > 0)
            .Subscribe(progress => popup.UpdatePlayingSoundItemProgress(progress.Clip)).AddTo(popup);

        // Turns the slider's share into seconds: 0.25 of a clip of 120 seconds is 30.
        float Position() => clip.Length * popup.CurrentSliderProgress;
    }
}
