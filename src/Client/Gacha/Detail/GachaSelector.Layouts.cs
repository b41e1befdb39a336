/*
 * Switches the stage between the lineup, with gestures on the room, and the closet, with avatars
 * drawn into a render texture. SelectAsync calls OpenDefaultAsync or OpenPairAsync, and each first
 * closes the other's layers. Both take their prizes from GetShowcaseItems and refill through
 * FollowStock when the player's items change. A tap or flick that means another gacha goes to the
 * footer's tabs, whose report leads back to SelectAsync, so nothing here assigns currentInfo.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Shop;

// The two ways to show a gacha: a lineup below the room, or for pairs a closet behind two avatars.
partial class GachaSelector
{
    const double FlickPause = 0.3;

    GestureLayer? gestureLayer;
    LootboxClosetLayer? closetLayer;
    LootboxCharacterLayer? characterLayer;
    /// <summary>
    /// Starts at minus infinity so that the first flick passes: the time since then is infinite and
    /// never below FlickPause.
    /// </summary>
    double flickTime = double.NegativeInfinity;

    protected override void ShowOtherScreens(bool show)
    {
        footerLayer.ShowFooter(show);
        saleInfo.Node.Active = show;
        onAction(new ShopAction.ShowHeaders(show));
        ratioChangeTimer.ShowLayer(show);
        utility.UpdatePlayerItemObject(null);
    }

    protected override void FollowFooter(Observable<float> height)
    {
        base.FollowFooter(height);
        saleInfo.SetFooterHeight(height);
    }

    /// <summary>
    /// Puts the avatars where the present view wants them. While the screens are folded away they
    /// stand as for a Pot gacha, whatever the tab; otherwise the tab's own type decides.
    /// </summary>
    protected override void PlaceAvatars()
    {
        // A swap in the room's view moves nobody, so the stage learns only now who tries the items on.
        if (IsCloseUp) Avatars.SetCurrentSelectedIndex(avorinSwapModel.GetCurrentAvorinIndex(currentInfo.Type));
        if (IsFolded) UpdatePosition(GachaType.Pot, force: false);
        else UpdatePosition(force: false);
    }

    bool IsFashionTab => currentInfo.Type is GachaType.Fashion or GachaType.FashionA or GachaType.FashionB;

    /// <summary>
    /// Serves each type but FashionPair. The gesture layer and the list stay open from one such tab
    /// to the next, so their one-time subscriptions are made only when the field is null, and the
    /// rest is set again on each call.
    /// </summary>
    async Task OpenDefaultAsync(bool initial)
    {
        ClosePair();
        Room.SetMixBackgroundColor(CurrentBackgroundColor);
        if (gestureLayer is null)
        {
            gestureLayer = await ShowAsync<GestureLayer>(LayerType.Back);
            Listen(gestureLayer).AddTo(gestureLayer);
        }
        if (mixItemList is null)
        {
            mixItemList = await ShowAsync<LootboxMixItemList>();
            // Asks for IsFashionTab when the stock changes instead of keeping the value from the
            // opening, because the list outlives the tab for which it was opened.
            FollowStock(() => FillLineup(mixItemList, IsFashionTab)).AddTo(mixItemList);
        }
        var list = mixItemList;
        Listen(list, SelectItemAsync, OnTryOn, OnSwapAvorin);
        FollowFooter(list.RectHeightProperty);

        var isFashion = IsFashionTab;
        FillLineup(list, isFashion);
        // Tabs that aren't fashion get the room's view. Fashion tabs centre the camera, at once on
        // an initial display and otherwise with the default movement.
        if (!isFashion) Room.ChangeViewMode(force: initial);
        else if (initial) Room.FocusCenter(duration: 0);
        else Room.FocusCenter();
        SetFashionMode(isFashion);
        UpdatePosition(force: initial);
    }

    /// <summary>
    /// Runs on each tab change and again on each change of the stock, so it reads the type, the
    /// avatar and the counts afresh. Fashion, FashionA and FashionB share one layout, Mix has its
    /// own, and whatever remains is shown as furniture.
    /// </summary>
    void FillLineup(LootboxMixItemList list, bool isFashion)
    {
        var type = currentInfo.Type;
        var count = Avatars.Avorins.Count;
        var index = avorinSwapModel.GetCurrentAvorinIndex(type);
        var items = GetShowcaseItems(index);
        if (isFashion)
        {
            Avatars.SetCurrentSelectedIndex(index);
            // Plain Fashion can always swap. FashionA and FashionB need a third avatar: with a
            // count of 2 there is no swap, with 3 there is.
            var canSwap = type == GachaType.Fashion || count > 2;
            list.SetupFashion(currentInfo.Caution, count, index, UsePot, useTryOn: true, canSwap, items, Thumbnail, Next);
        }
        else if (type == GachaType.Mix)
        {
            list.Setup(currentInfo.Caution, count, useZoom: true, useTryOn: true, showableSwapButton: true, items, Thumbnail, Next);
        }
        else list.SetupPot(currentInfo.Caution, items, isTutorialProcess);

        // Both helpers keep the type from this fill, so a list filled for one tab goes on asking
        // for that tab's avatars until it is filled again.
        Texture? Thumbnail(int avatar) => avorinSwapModel.GetThubnail(avatar, type);
        int Next() => avorinSwapModel.GetNextAvorinIndex(type);
    }

    /// <summary>
    /// The fields must become null, since OpenDefaultAsync opens new layers only then. Also called
    /// when the pair comes first and nothing is open yet.
    /// </summary>
    void CloseDefault()
    {
        Room.DisplayMixBackground(false);
        mixItemList.Live()?.Close();
        gestureLayer.Live()?.Close(force: true);
        mixItemList = null;
        gestureLayer = null;
    }

    /// <summary>
    /// Opens the closet and then the stage in front of two avatars. The avatars must be placed and
    /// the stage layer open before SetupRenderTextureMode, which takes the layer's texture, zoom
    /// and rectangle callback.
    /// </summary>
    async Task OpenPairAsync()
    {
        CloseDefault();
        saleInfo.SetTargetRectTransform(footerLayer.ContentsRect);
        Room.FocusCenter(duration: 0);
        var closet = closetLayer = await ShowAsync<LootboxClosetLayer>();
        closet.SetDelegate(
            (index, itemId) => TryItemAsync(index, Master.Item.GetOrDefault(itemId)).Forget(Cleared), OnFlicked, IsEquipped);
        FillCloset();
        FollowStock(FillCloset).AddTo(closet);

        var stage = characterLayer = await ShowAsync<LootboxCharacterLayer>();
        stage.Setup(Avatars.GetScreenPosition);
        stage.OnSelectIndex.Subscribe(choice => OnSelectAvorin(choice.Index, choice.Flick)).AddTo(stage);
        Avatars.UpdatePosition(currentInfo.Type, force: true);
        Avatars.SetupRenderTextureMode(Room.TargetCamera, stage.RenderTexture, stage.CameraZoom, stage.UpdateRect);
        Room.SetFashionDistantView(true);
        Room.ActiveRenderTextureMode(true);
        closet.UpdateSelect();
        stage.UpdateRect();
        stage.SetFloorColor(CurrentBackgroundColor, duration: 0);

        // Starts at avatar 0, so the first item of each pair goes to avatar 0 and the second to
        // avatar 1. The zero duration lets a refill after a stock change keep its colour without a
        // fade.
        void FillCloset() => closet.UpdateList(
            currentInfo.BackgroundUrl, UsePot, GetShowcaseItems(0), direction: 0, CurrentBackgroundColor, colorDuration: 0,
            currentInfo.Type);
    }

    /// <summary>The lineup marks what the player has. A payment for the trial's items may come late.</summary>
    IDisposable FollowStock(Action fill) => UserModel.OwnItem.AddSubject.DebounceFrame(1).Subscribe(_ => fill());

    /// <summary>
    /// Avatars and room leave the render texture before the stage layer that supplies it closes.
    /// OpenDefaultAsync calls this each time, even if no pair was open.
    /// </summary>
    void ClosePair()
    {
        Avatars.DisposeRenderTextureMode();
        Room.ActiveRenderTextureMode(false);
        Room.SetFashionDistantView(false);
        characterLayer.Live()?.Close(force: true);
        closetLayer.Live()?.Close(force: true);
        characterLayer = null;
        closetLayer = null;
    }

    /// <summary>Items that the master doesn't know are left out.</summary>
    /// <param name="avorinIndex">Who tries on the first item of each prize; the next avatar takes the second.</param>
    List<DisplayItems> GetShowcaseItems(int avorinIndex) =>
    [
        .. currentInfo.ItemList.Select(prize => new DisplayItems(
        [
            .. from entry in prize.ItemList.Index()
               let master = Master.Item.GetOrDefault(entry.Item.ItemId)
               where master != null
               select new DisplayParam(avorinIndex + entry.Index, master, UserModel.OwnItem.HavingCount(master.Id)),
        ])),
    ];

    /// <summary>
    /// Mix has a placement of its own that depends on IsCloseUp, so OpenDefaultAsync calls this
    /// only after SetFashionMode.
    /// </summary>
    void UpdatePosition(bool force)
    {
        if (currentInfo.Type == GachaType.Mix) Avatars.UpdateMixPosition(IsCloseUp, force);
        else UpdatePosition(currentInfo.Type, force);
    }

    void UpdatePosition(GachaType type, bool force) => Avatars.UpdatePosition(
        type, force, isContainFashionAB: detail.DetailInfoList.Any(gacha => gacha.Type is GachaType.FashionA or GachaType.FashionB));

    async Task SelectItemAsync(int index, string itemId)
    {
        if (IsStageBusy || isTutorialProcess || Master.Item.GetOrDefault(itemId) is not { } item) return;

        var isFashion = item.Category is ItemCategory.Fashion or ItemCategory.PelorinPerfume;
        if (isFashion || utility.NeedReplaceForTimelineObject(itemId, item.Type)) await UpdateTaskAsync(utility.StopTimelineAsync);
        UpdateTryingMode(isFashion);
        if (!Avatars.AnimationPlaying) PlaceAvatars();
        if (isFashion) Room.FocusCenter(onComplete: () => TryItemAsync(index, item).Forget(Cleared));
        else if (item.Category == ItemCategory.Pot) await TryItemAsync(index, item);
    }

    /// <summary>
    /// The swap model moves on in any view, but only the close-up shows it on the stage. In the
    /// room's view PlaceAvatars catches up later. Mix borrows the rotation of Fashion.
    /// </summary>
    void OnSwapAvorin(bool needPlayAnimation, Action onCompleteAnimation)
    {
        var type = currentInfo.Type;
        var next = SwapAvatar(type);
        if (!IsCloseUp) return;

        Avatars.SetCurrentSelectedIndex(next);
        if (needPlayAnimation) Avatars.RotatePosition(type == GachaType.Mix ? GachaType.Fashion : type, onCompleteAnimation);
    }

    /// <summary>
    /// With FashionA shown, choosing avatar 1 means the FashionB gacha, and with FashionB shown,
    /// avatar 0 means FashionA. If the theme has no such gacha, or another type is shown, the
    /// avatar just turns, except that a flick on a FashionPair does nothing.
    /// </summary>
    void OnSelectAvorin(int index, bool flick)
    {
        var other = (currentInfo.Type, index) switch
        {
            (GachaType.FashionA, 1) => GachaType.FashionB,
            (GachaType.FashionB, 0) => GachaType.FashionA,
            _ => GachaType.Unknown,
        };
        if (detail.DetailInfoList.FirstOrDefault(gacha => gacha.Type == other) is { } gacha) footerLayer.UpdateSelect(gacha.GachaId);
        else if (!flick || currentInfo.Type != GachaType.FashionPair) Avatars.Turn(index);
    }

    void OnFlicked(Vector2 direction)
    {
        if (closetLayer is { IsPlaying: true } || Engine.Time.Now - flickTime < FlickPause) return;

        // Set before the type is checked, so a flick that changes no tab starts the pause too.
        flickTime = Engine.Time.Now;
        if (currentInfo.Type is not (GachaType.FashionA or GachaType.FashionB)) return;

        var gachas = detail.DetailInfoList;
        // A flick to positive X goes to the previous gacha and one to negative X to the next. From
        // index 1 of 3, X = 1 gives 0 and X = -1 gives 2; from index 0, X = 1 gives -1, which is
        // clamped to 0. The cast drops fractions, so 0.5 stays where it is.
        footerLayer.UpdateSelect(gachas[Math.Clamp(gachas.IndexOf(currentInfo) - (int)direction.X, 0, gachas.Count - 1)].GachaId);
    }
}
