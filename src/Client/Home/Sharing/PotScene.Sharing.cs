/*
 * Runs a round of fruit sharing in the room, from calling the avatars to the tree to setting them
 * free again. ShareFruitAsync gathers them and then goes by the SharingFruitTake notice: with it
 * the player is invited to receive a fruit, without it OfferPassAsync asks the server which fruit
 * may go out. The screens report taps through callbacks, while the server calls, stock changes and
 * animations are started here. sharedGains spans the round: gathering takes the hold, and
 * OnResumeFromSharingFruit gives it up.
 */
namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// The avatars carry a fruit away and come back with another. Every way out ends in OnResumeFromSharingFruit.
partial class PotScene
{
    const float SharingFocusHeight = 3;
    const double SecondSoundDelay = 3;

    /// <summary>Sharing has begun with a tap on an avatar, so its screen first tells of their wish.</summary>
    bool isFromAvorinTap;

    /// <summary>What the avatars bring shows when they are back.</summary>
    IDisposable? sharedGains;

    static bool IsSharingNotice(NoticeType type) => type is NoticeType.SharingFruitPass or NoticeType.SharingFruitTake;

    void SharingFruitModeSelector(SharingFruitMode mode)
    {
        switch (mode)
        {
            case SharingFruitMode.SharingFruit:
                TappedSharingFruit();
                break;
            // Without a tree the guard fails and the request does nothing. This path only moves
            // the camera and the avatars; it takes no hold on the header, so sharedGains stays as
            // it was.
            case SharingFruitMode.StopCameraAndAvorin when currentTree != null:
                isCameraPlaced = true;
                FocusOn(currentTree, SharingFocusHeight);
                GatherAtTreeAsync(startReaction: false).Forget(Left);
                UpdateOverheads();
                break;
            case SharingFruitMode.HideOverheads:
                Avorins.SetActiveOverhead(false);
                break;
        }
    }

    void TappedSharingFruit() => ShareFruitAsync().Forget(Left);

    async Task ShareFruitAsync()
    {
        if (currentTree == null) return;

        await StopObjectAnimationAsync().WaitAsync(Left);  // the menus work during a preview
        await GatherForSharingAsync(currentTree);
        Avorins.SetActiveOverhead(true);
        UpdateOverheads();

        // A fruit that waits to be received goes first; passing one on is offered only when there
        // is no such notice.
        if (!UserModel.Notice.Exists(NoticeType.SharingFruitTake))
        {
            await OfferPassAsync();
            return;
        }

        var screen = await OpenAsync<SharingLayer>();
        screen.SetupTakeMode(() => TakeFruitAsync(screen).Forget(Left), OnResumeFromSharingFruit);
    }

    Task GatherForSharingAsync(TreeObject tree)
    {
        // Keeps a hold that is already there, because the player may go straight on from the
        // take's result to passing a fruit, and EndSharing hasn't run in between.
        // OnResumeFromSharingFruit sets the field back to null, so a later round takes a new hold.
        sharedGains ??= globalHeader.Hold();
        globalHeader.ShowHeader(show: false, animated: true);
        FocusOn(tree, SharingFocusHeight);
        return GatherAtTreeAsync(startReaction: true);
    }

    async Task TakeFruitAsync(SharingLayer screen)
    {
        screen.HideUI(true);
        // WaitAsync ends the wait when the room is left, but doesn't take back the request itself.
        // After a null reply the notice isn't removed here, so the invitation to take remains for
        // another round.
        if (await Network.TryCallAsync(to => new Sharing.SharingClient(to).TakeFruitAsync(new Empty())).WaitAsync(Left) is not { } reply)
        {
            EndSharing();
            return;
        }

        UserModel.Notice.RemoveAsync(NoticeType.SharingFruitTake).Forget(Left);

        RemindOfReturn(reply.ReturnTime);
        // Fruit and bonus are both booked before the animations, so the early return for a tip
        // skips only the showing of the bonus, not the bonus itself.
        var fruit = UserModel.OwnItem.Upsert(reply.ItemId, 1);
        var bonus = UserModel.OwnItem.Upsert(reply.BonusItemList);
        var picture = await LoadFruitPictureAsync(reply.ItemId);

        PlaySoundsAsync(SeType.ConnectExtend, SeType.PurchaseGaugeUp).Forget(Left);
        await CarryFruitAsync(AnimationType.SharingFruitBackA, AnimationType.SharingFruitBackB, "share_back", picture);
        await PlayAsync(done => Service.ItemGetAnimation.PlayGet(fruit, done));
        if (screen.DoTutorialAction()) return;

        if (bonus.Length > 0)
        {
            SoundHandler.PlaySystemSe(SeType.Treasure.ToName());
            await CarryFruitAsync(AnimationType.SharingFruitBack2A, AnimationType.SharingFruitBack2B, "item_get", picture);
            await PlayAsync(done => Service.ItemGetAnimation.PlayGet(bonus, done, canGotoShop: true));
        }
        await ShowTakeResultAsync(reply.UserInfo, fruit, bonus);
    }

    /// <summary>
    /// The giver is null for an anonymous gift. The ! in onProfile holds because the popup connects
    /// that callback only when there is a giver.
    /// </summary>
    async Task ShowTakeResultAsync(UserInfo? giver, UserItemData fruit, UserItemData[] bonus)
    {
        var result = await OpenAsync<SharingTakeLayer>();
        result.Setup(
            giver, fruit.Master!, num: 1, bonus,
            onProfile: () => potOperator.OpenProfile(giver!.Mycode),
            onTapItem: id => Service.ItemDetail.Open(id, allowGotoShop: true),
            onSelect: () =>
            {
                // The popup is closed directly and not through its Leave, so EndSharing doesn't
                // run and the hold carries over into the pass. The flag is cleared so that the
                // choice shows at once, without the avatars' wish before it.
                isFromAvorinTap = false;
                result.Close();
                TappedSharingFruit();
            },
            onClose: EndSharing);
    }

    async Task OfferPassAsync()
    {
        var status = await Network.TryCallAsync(to => new Sharing.SharingClient(to).GetSharingFruitStatusAsync(new Empty()))
            .WaitAsync(Left);
        if (status == null)
        {
            // EndSharing and not just OnResumeFromSharingFruit, since this offer may follow a take
            // whose hidden screen hasn't been closed.
            EndSharing();
            return;
        }

        UserModel.Notice.RemoveAsync(NoticeType.SharingFruitPass).Forget(Left);
        // Fruit without an item in the master data drop out here, so the count below covers only
        // those that can be shown. The choice needs at least one, which is why an empty list goes
        // to the popup instead.
        var fruits = status.FruitList.Select(ToRow).OfType<SharingLayerData>().ToList();
        if (fruits.Count == 0)
        {
            var popup = await OpenAsync<SharingPopupLayer>();
            popup.Setup(status.CanTake, status.CanPass, status.ReturnTime, () => potOperator.OpenFriend(FriendListType.Friend), EndSharing);
            return;
        }

        var isTutorial = !UserModel.Tutorial.IsCompleted(TutorialFlag.SharingFruit);
        var screen = await OpenAsync<SharingLayer>();
        screen.Setup(
            fruits, LocalData.GetBool(LocalSaveKey.SharingFruitAnonymous), isFromAvorinTap, isTutorial,
            (itemId, anonymous) => PassFruitAsync(screen, itemId, anonymous).Forget(Left), OnResumeFromSharingFruit);
    }

    /// <summary>
    /// Null for an unknown item. A fruit without a tree still gets its row, with an empty badge id,
    /// which hides the badge, and the number 0.
    /// </summary>
    SharingLayerData? ToRow(ItemIdAndQuantity fruit)
    {
        var tree = Master.Tree.GetFromFruitId(fruit.ItemId);
        return Master.Item.TryGet(fruit.ItemId, out var item) ? new(item, tree?.BadgeId ?? "", tree?.Number ?? 0, fruit.Quantity) : null;
    }

    /// <summary>After a failure the choice stays open over the free room, so a second try calls the avatars back.</summary>
    async Task PassFruitAsync(SharingLayer screen, string itemId, bool anonymous)
    {
        // Stored before the call, so the player's wish for anonymity is remembered even if the
        // pass fails.
        LocalData.SetBool(LocalSaveKey.SharingFruitAnonymous, anonymous);
        var request = new PassFruitRequest { ItemId = itemId, Anonymous = anonymous };
        var reply = await Network.TryCallAsync(to => new Sharing.SharingClient(to).PassFruitAsync(request)).WaitAsync(Left);
        if (reply == null)
        {
            OnResumeFromSharingFruit();
            return;
        }

        RemindOfReturn(reply.ReturnTime);
        // The local stock goes down by one only after the server has replied; a failed call leaves
        // it untouched.
        UserModel.OwnItem.Upsert(itemId, -1);
        screen.Close();
        var picture = await LoadFruitPictureAsync(itemId);
        // If the room is free again, as after a failed try, gathering also takes a new hold on the
        // header in place of the one that OnResumeFromSharingFruit gave up.
        if (Reason.IsOpeable()) await GatherForSharingAsync(currentTree!);

        PlaySoundsAsync(SeType.PurchaseGaugeUp, SeType.ConnectExtend).Forget(Left);
        await CarryFruitAsync(AnimationType.SharingFruitGoA, AnimationType.SharingFruitGoB, "share_go", picture);
        (await OpenAsync<SharingLayer>()).SetupPassMessage(OnResumeFromSharingFruit);
    }

    /// <param name="returnTime">0 while no fruit is on its way.</param>
    void RemindOfReturn(long returnTime)
    {
        if (returnTime == 0)
        {
            Notification?.CancelSharingFruit();
            return;
        }

        // The reminder gets the time converted to local, the notice model the value as the server
        // sent it.
        Notification?.ReserveSharingFruit(TimeExtention.Local(returnTime));
        UserModel.Notice.Expect(returnTime);
    }

    /// <summary>
    /// Gives null if the loader ends without a sprite, and the callers hand that on to the carrying
    /// clip.
    /// </summary>
    Task<Sprite?> LoadFruitPictureAsync(string itemId) =>
        AssetLoader.Sprite.LoadIconExAsync(IconType.Fruit, IconSize.L, itemId).FirstOrDefaultAsync(cancellationToken: Left);

    /// <param name="prop">What the clip puts into the second avatar's hands.</param>
    Task CarryFruitAsync(AnimationType first, AnimationType second, string prop, Sprite? fruit) => PlayAsync(done =>
    {
        Avorins.SetActiveOverhead(false);
        Avorins.PlayAnimation(first, second, done);
        // The clip brings the prop, so its picture is changed after the clip has been started.
        Avorins.ChangeFruitIcon(prop, fruit);
    });

    /// <summary>
    /// The callers don't wait for this, so the later sound falls into the running animation, 3
    /// seconds after the first. Leaving the room in between ends the wait, and the second sound
    /// isn't played.
    /// </summary>
    async Task PlaySoundsAsync(SeType now, SeType later)
    {
        SoundHandler.PlaySystemSe(now.ToName());
        await Wait.Seconds(SecondSoundDelay, Left);
        SoundHandler.PlaySystemSe(later.ToName());
    }

    /// <summary>Also removes the sharing screen, which after a take lies invisibly over the room.</summary>
    void EndSharing()
    {
        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.SharingLayer);
        OnResumeFromSharingFruit();
    }

    /// <summary>
    /// Serves directly as the sharing screen's close callback, because that screen has closed
    /// itself by then. It also runs when nothing was gained, as after a choice that the player
    /// closes, since the avatars and the header have to be released all the same.
    /// </summary>
    void OnResumeFromSharingFruit()
    {
        isFromAvorinTap = false;
        globalHeader.EnableTrail(false);  // the player has seen the gains, so they only count up
        ShowGains(sharedGains);
        globalHeader.EnableTrail(true);
        sharedGains = null;
        Avorins.SetActiveOverhead(true);
        UpdateOverheads();
        Avorins.StartAgent();
    }
}
