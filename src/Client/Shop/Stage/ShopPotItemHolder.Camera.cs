/*
 * Keeps the camera, the room and its frame in step with the screen space that the header and
 * footer cover. UpdateFooterHeight turns both heights into margins in world units; scrolling,
 * moving to an item and placing the frame use the margins it last stored. While SetFooterHeight's
 * subscriptions live, a new footer height or camera size renews the margins, and a camera move
 * places the frame. Setup must come first, as it makes the camera handler and layouter used here.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

// The camera, which keeps the room clear of the screen's header and footer.
partial class ShopPotItemHolder
{
    const float CenterY = -1, CenterSize = 3.8f, FocusTime = 0.5f;

    /// <summary>Too far for the camera that films the avatars.</summary>
    const float DistantZ = 20;

    readonly CompositeDisposable following = [];

    /// <summary>In points.</summary>
    float headerHeight, footerHeight;

    Vector2 potTopMargin, potBottomMargin;

    /// <summary>Follows the footer until the room is hidden.</summary>
    public void SetFooterHeight(Observable<float> uiFooterHeight)
    {
        // Clear, unlike Dispose, leaves the collection usable, so a second call replaces the
        // earlier subscriptions instead of adding to them.
        following.Clear();
        following.Add(uiFooterHeight.Subscribe(UpdateFooterHeight));
        following.Add(Observable.EveryValueChanged(sceneCamera, camera => camera.Size).Subscribe(_ => UpdateFooterHeight(footerHeight)));
        following.Add(Observable.EveryValueChanged(sceneCamera, camera => camera.Node.WorldPosition).Subscribe(PlaceFrame));
    }

    /// <summary>The camera is about to film something else.</summary>
    public void StopFollowingFooter() => following.Clear();

    /// <summary>
    /// Only stored: the margins take it in at the next UpdateFooterHeight.
    /// </summary>
    public void UpdateHeaderHeight(float height) => headerHeight = height;

    public void CameraScroll(Vector2 scroll)
    {
        cameraHandler.OnScrollWithMargin(scroll, potTopMargin, potBottomMargin);
        potLayouter.OnScroll(scroll);
    }

    public void CameraScrollEnd() => potLayouter.OnScrollEnd();

    public void CameraZoom(float deltaScale)
    {
        cameraHandler.OnZoom(deltaScale);
        // Needed although size changes are observed, since that subscription exists only while the
        // footer is followed.
        UpdateFooterHeight(footerHeight);
    }

    public void FocusCenter(float duration, Vector3 pos, float size, Action? onComplete = null) =>
        cameraHandler.FocusCameraTo(pos, size, duration, onComplete);

    /// <summary>Comes close to the avatar in the centre.</summary>
    public void FocusCenter(float duration = FocusTime, Action? onComplete = null) =>
        FocusCenter(duration, new(0, CenterY, 0), CenterSize, onComplete);

    /// <summary>Shows the room's whole width.</summary>
    public void ChangeViewMode(bool force) => cameraHandler.TransitionToViewMode(CenterY, force ? 0 : FocusTime);

    public bool IsCameraMoving() => cameraHandler.IsMoving();

    /// <summary>Pushes the room back, where only the second camera sees it, or brings it forward again.</summary>
    public void SetFashionDistantView(bool enable)
    {
        var z = enable ? DistantZ : 0;
        subCamera.Enabled = enable;
        subCamera.Size = enable ? cameraHandler.ViewModeOrthographicSize : sceneCamera.Size;
        subCamera.Node.WorldPosition = new(0, 0, z);
        Node.WorldPosition = Node.WorldPosition with { Z = z };
        if (Find(ItemType.Frame)?.Node is { } frame) frame.Position = frame.Position with { Z = z };
    }

    public void ActiveRenderTextureMode(bool active) => subCamera.Enabled = active;

    void UpdateFooterHeight(float height)
    {
        footerHeight = Math.Max(0, height);
        // Size is half the height that the camera sees. With size 5 and a screen 1000 high, a
        // point is 0.01 units, so a header of 100 gives a top margin of 1 and a footer of 200 a
        // bottom margin of -2.
        var unitsPerPoint = 2 * sceneCamera.Size / Screen.Height;
        potTopMargin = new(0, headerHeight * unitsPerPoint);
        potBottomMargin = new(0, -footerHeight * unitsPerPoint);
        cameraHandler.SetCameraPositionWithMargin(sceneCamera.Node.WorldPosition, potTopMargin, potBottomMargin);
        PlaceFrame(sceneCamera.Node.WorldPosition);
    }

    void PlaceFrame(Vector3 camera) => potLayouter.UpdateFrameItemPositionWithMargin(camera, potTopMargin.Y, potBottomMargin.Y);

    /// <summary>Music is shown by its player.</summary>
    void MoveCameraToItemPosition(ClientItemMst master)
    {
        var slot = master.Type == ItemType.Sound && HasPlayerItem() ? ItemType.DecoLeft : master.Type;
        // The bottom margin is negative, so half of it aims the camera lower and the item appears
        // mid-way between the footer and the screen's top: at -2 the target lies 1 unit below the
        // slot.
        var target = sceneCamera.Node.WorldPosition with { Y = RoomSlots.GetItemYPosition(slot) + potBottomMargin.Y / 2 };
        cameraHandler.MoveCameraWithMargin(target, potTopMargin, potBottomMargin, Ease.OutCubic, () =>
        {
            // What the controller doesn't hold is popped by slot, so for music in a room with a
            // player it is the player that pops.
            if (potController?.IsPlaced(master.Id) == true) potController.PopAndFlushItem();
            else potLayouter.PopAndFlushItem(slot);
        });
    }
}
