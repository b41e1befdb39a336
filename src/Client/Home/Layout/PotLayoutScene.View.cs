namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

// How the player looks at the room: through the camera, in the overview, and on an exported picture.
public sealed partial class PotLayoutScene
{
    /// <summary>The overview is painted anew in each frame, so it has no more pixels than its closest zoom shows.</summary>
    const float OverviewScale = 0.6f;

    /// <summary>Of what covers the top of the screen, in points.</summary>
    [FromTemplate] float headerHeight;

    /// <summary>How far the room may be scrolled out from under the interface, in room units.</summary>
    Vector2 potTopMargin, potBottomMargin;

    /// <summary>Sees the whole room where it stands. It has a frame of its own, since the room's clings to the screen.</summary>
    PotOverviewTextureCreator overviewRender = null!;

    bool overviewShown;

    Vector3 CameraPosition => sceneCamera.Node.WorldPosition;
    List<PotEquipItem> FrameItems => CurrentLayout.FindAll(item => SlotOf(item) == ItemType.Frame);

    void FollowGestures(GestureLayer gestures)
    {
        gestures.SetSpace(sceneCamera);
        gestures.OnScreenTapped.Subscribe(OnScreenTapped).AddTo(stay!);
        gestures.OnTransform.Subscribe(delta => OnScroll(new(delta.X, delta.Y))).AddTo(stay!);
        gestures.OnTransformCompleted.Subscribe(_ => potLayouter.OnScrollEnd()).AddTo(stay!);
    }

    void FollowCamera()
    {
        Observable.EveryValueChanged(this, static scene => scene.CameraPosition).Subscribe(_ => PlaceFrame()).AddTo(stay!);
        selector.ContentHeightProperty.Subscribe(UpdateFooterHeight).AddTo(stay!);
        cameraHandler.SetCameraPositionWithMargin(FocusOn(ItemType.Tree), topRightMargin: default, potBottomMargin);
    }

    void OnScroll(Vector2 delta)
    {
        cameraHandler.OnScrollWithMargin(delta, topRightMargin: default, potBottomMargin);
        potLayouter.OnScroll(delta);
    }

    void OnScreenTapped(Vector2 point)
    {
        if (!Q7Button.TryTap()) return;

        // During a change the tapped item may be about to go.
        if (!updateTaskRunning && potLayouter.TryGetHitFrontFixedObject(sceneCamera, point, out var hit)) utility.PlayTimelineObject(hit);
        if (potLayouter.GetDecoLeftObject()?.IsOverheadHit(sceneCamera, point) == true) selector.ForceSelectCategory(LayoutCategory.Sound);
    }

    void UpdateFooterHeight(float height)
    {
        var unitsPerPoint = 2 * sceneCamera.Size / Screen.Height;
        potTopMargin = new(0, headerHeight * unitsPerPoint);
        potBottomMargin = new(0, -Math.Max(0, height) * unitsPerPoint);
        cameraHandler.SetCameraPositionWithMargin(CameraPosition, potTopMargin, potBottomMargin);
        PlaceFrame();
    }

    void PlaceFrame() => potLayouter.UpdateFrameItemPositionWithMargin(CameraPosition, potTopMargin.Y, potBottomMargin.Y);

    /// <summary>The camera's place that has a slot in the middle of what the interface leaves free.</summary>
    Vector3 FocusOn(ItemType slot) => CameraPosition with { Y = RoomSlots.GetItemYPosition(slot) + potBottomMargin.Y / 2 };

    /// <summary>Goes to a slot and lets its item flash. Music is shown at its player.</summary>
    void MoveCameraToItemPosition(ItemType type)
    {
        if (!RoomSlots.IsSlot(type)) return;

        var slot = type == ItemType.Sound ? ItemType.DecoLeft : type;
        cameraHandler.MoveCameraWithMargin(FocusOn(slot), topRightMargin: default, potBottomMargin, Ease.OutCubic, () =>
        {
            if (slot == ItemType.SelfMotion) potController.PopAndFlushItem();
            potLayouter.PopAndFlushItem(slot);
            overviewRender.Layouter?.PopAndFlushItem(slot);
        });
    }

    void PauseSprings(bool pause)
    {
        potLayouter.PauseDirectly(pause);
        overviewRender.Layouter?.PauseDirectly(pause);
    }

    PotOverviewTextureCreator WholeRoom(float scale, IReadOnlyList<PotEquipItem> ownItems) => new(
        (int)(RoomSlots.SkyWidth * scale), (int)(RoomSlots.SkyHeight * scale), createPosition: 0, PotCameraHandler.ContentRect.Top,
        ownItems, AssetLoader);

    async Task CreateOverviewAsync()
    {
        overviewRender = WholeRoom(OverviewScale, FrameItems).AddTo(stay!);
        await overviewRender.CreateAsync();
        model.OverviewMode.Subscribe(ShowOverview).AddTo(stay!);
    }

    async Task UpdateOverviewFrameAsync()
    {
        await overviewRender.Layouter!.CreateAsync(FrameItems).WaitAsync(Left);
        SwitchFrames(overviewShown);
    }

    /// <summary>Both cameras see both frames, so only one of them may show.</summary>
    void SwitchFrames(bool whole)
    {
        potLayouter.SetViewModeImmediate(!whole && cameraHandler.IsViewMode.CurrentValue);
        overviewRender.Layouter?.SetViewModeImmediate(whole);
    }

    void ShowOverview(bool show)
    {
        overviewShown = show;
        SwitchFrames(show);
        if (show) OpenOverviewAsync().Forget(Left);
        else LayerHandler.Find<PotLayoutOverviewLayer>()?.Close();
    }

    async Task OpenOverviewAsync()
    {
        var overview = await OpenAsync<PotLayoutOverviewLayer>();
        overview.Setup(overviewRender.RenderTexture);
        selector.MoveFront();
        if (!overviewShown) overview.Close(force: true);
    }

    async Task SavePotPhotoAsync()
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        await utility.StopTimelineAsync();

        SwitchFrames(whole: true);
        using var photographer = WholeRoom(scale: 1, ownItems: []);
        photographer.Camera.Hides = [PotLayouter.InterfaceLayer];
        var picture = await photographer.ShotAsync().WaitAsync(Left);
        SwitchFrames(overviewShown);

        Service.SaveToLocal.SaveImage(
            picture, ImagePopupSpriteHolder.ImageType.PotImageDownload, "ネスタヴァル画像を端末に保存しました", "ネスタヴァル画像の端末保存に失敗しました",
            beforePopup: indicator.Dispose, closed: null);
        picture.Destroy();
    }
}
