/*
 * Holds one room at a time, split between a layouter, which keeps the fixed items, and a
 * controller, which creates and updates the others. Setup comes first and makes the first such
 * pair and the camera handler, which lasts until Dispose. CreateAsync fills the room, UpdateItem
 * adds single items, and lookups by type go to the layouter alone. Clear hides the room and puts
 * an empty pair in place of the old one, so CreateAsync and SetActive can follow.
 */
namespace Varnel.Ostrel.Shop;

using System.Diagnostics.CodeAnalysis;
using Corvel.Layer;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Room;

/// <summary>The stage's room: a theme's furniture, its pet, and the coloured backdrop before which outfits are shown.</summary>
public sealed partial class ShopPotItemHolder : Component
{
    const float MaxZoomScale = 3, BackgroundFadeTime = 0.3f;

    [FromTemplate] Camera sceneCamera = null!;

    /// <summary>Shows the room while the other camera films the avatars. Its children are the stage's backdrop.</summary>
    [FromTemplate] Camera subCamera = null!;

    [FromTemplate] Drawable[] mixBg = [];

    PotLayouter potLayouter = null!;
    SimplePotController? potController;
    PotCameraHandler cameraHandler = null!;

    /// <summary>Makes a layouter and a controller, which serve one room each.</summary>
    Action? renew;

    IDisposable? viewModeDisposable;
    Color mixBgColor = Color.White;
    bool mixBgEnable;

    public Camera TargetCamera => sceneCamera;

    public void Setup(
        AssetHandler assetHandler, IItemMasterHolder itemMaster, SafeAreaSize safeAreaSize, float headerHeight, CellMap cellMap,
        SoundHandler soundHandler)
    {
        this.headerHeight = headerHeight;
        // Must exist before renew runs, because each new layouter reads its view size and mode.
        cameraHandler = new(sceneCamera, visit: false, subCamera, MaxZoomScale);
        renew = () =>
        {
            potLayouter = new(
                cameraHandler.ViewModeOrthographicSize, layoutMode: true, Node, sceneCamera.Node, assetHandler, safeAreaSize,
                itemMaster: itemMaster);
            potLayouter.SetViewModeImmediate(cameraHandler.IsViewMode.CurrentValue);
            potController = new(cellMap, assetHandler.PotItem, soundHandler);
        };
        renew();
        // The lambda reads the field on each change, so this one subscription serves the layouters
        // made later too.
        viewModeDisposable = cameraHandler.IsViewMode.Subscribe(view => potLayouter.SetViewMode(view)).AddTo(this);
        subCamera.Enabled = false;
    }

    public async Task CreateAsync(IReadOnlyList<PotEquipItem> list)
    {
        // These two do nothing more once the room has been cleared.
        var layouter = potLayouter;
        var controller = potController!;
        await layouter.CreateAsync(list);
        layouter.DisplayAllItems(skipStart: false);
        GrowFruitForce();
        await controller.CreateObjectAsync(Node, list);
    }

    /// <summary>Places an item unless it stands already, and shows it to the player.</summary>
    public async Task UpdateItem(ClientItemMst master)
    {
        // For an item that stands already, only the camera moves. If placing fails, the camera
        // stays where it was.
        if (!IsEquipped(master.Id))
        {
            var isPlaced = PotLayouter.IsPotLayouterItem(master)
                ? await potLayouter.SetFixedItemAsync(master)
                : await potController!.CreateSingleObjectAsync(Node, master);
            if (!isPlaced) return;
            if (master.Type == ItemType.Tree) GrowFruitForce();
        }

        MoveCameraToItemPosition(master);
    }

    public void SetActive()
    {
        Show(true);
        GrowFruitForce();
    }

    public void SetDeactive()
    {
        // SetActive doesn't restore this, so after the room is shown again SetFooterHeight must be
        // called for the footer to be followed.
        following.Clear();
        cameraHandler.Stop();
        Show(false);
        HideMixBackground();
    }

    public void Clear()
    {
        if (renew is null) return;

        SetDeactive();
        potController?.Dispose();
        potLayouter.Dispose();
        // The members that go to the layouter don't check for null, so a new pair must replace the
        // disposed one at once. The room stays hidden until SetActive.
        renew();
    }

    /// <summary>Undoes <see cref="Setup"/>.</summary>
    public void Dispose()
    {
        if (renew is null) return;

        // Clear returns early once renew is null, so renew is dropped last; that also makes a
        // second Dispose do nothing.
        Clear();
        SetFashionDistantView(enable: false);
        viewModeDisposable?.Dispose();
        cameraHandler.Dispose();
        renew = null;
    }

    public void GrowFruitForce() => (Find(ItemType.Tree) as TreeObject)?.GrowFruitForce();

    public void SetMixBackgroundColor(Color color)
    {
        mixBgColor = color;
        foreach (var sprite in mixBg) sprite.Color = color;

        // A camera that films the avatars alone must leave its picture clear.
        (sceneCamera.Target is null ? sceneCamera : subCamera).Clear = color;
    }

    public void DisplayMixBackground(bool active)
    {
        if (active == mixBgEnable) return;

        mixBgEnable = active;
        foreach (var sprite in mixBg)
        {
            // Ends an opposite fade first, whose OnDone would otherwise set the sprite's active
            // state against this call.
            Tween.Kill(sprite);
            if (active) sprite.Color = mixBgColor.Fade(0);
            sprite.Node.Active = true;
            // A sprite being hidden stays active until its fade is done. With a colour of alpha
            // 0.8, showing runs from 0 to 0.8, and hiding from the present alpha to 0.
            sprite.TweenAlpha(active ? mixBgColor.A : 0, BackgroundFadeTime).OnDone(() => sprite.Node.Active = active);
        }
    }

    /// <summary>Also hides or shows all particles.</summary>
    public void HideItem(bool hide, params ItemType[] itemTypes)
    {
        // Types missing from the room are skipped; with no types given, only the particles change.
        foreach (var type in itemTypes) Find(type)?.Node.Active = !hide;
        potLayouter.HiddenParticleObject(hide);
    }

    /// <remarks>The controller takes its flag as the pet's active state.</remarks>
    public void ShowPet(bool show) => potController?.Hide(show);

    public bool TryGetHitObject(Vector2 screenPoint, [NotNullWhen(true)] out PotObject? potObject) =>
        potLayouter.TryGetHitFrontFixedObject(sceneCamera, screenPoint, out potObject);

    public PotObject? Find(ItemType type) => potLayouter.Find(type);

    /// <summary>Any of them, by chance.</summary>
    public PotObject? FindTimelineObject() => Dice.Pick([.. potLayouter.GetTimelineObjects()], _ => 1);

    public PotObject? FindTimelineObject(string itemId) => potLayouter.GetTimelineObjects().FirstOrDefault(one => one.ItemId == itemId);

    public SoundItemObject? FindSoundItemObject() => potLayouter.GetSoundItemObject();

    public DecoLeftObject? FindDecoLeftObject() => potLayouter.GetDecoLeftObject();

    public bool IsPlayerItem(string id) => potLayouter.IsPlayerItem(id);

    public bool HasPlayerItem() => potLayouter.HasPlayerItem();

    /// <summary>
    /// An item is held by the layouter or the controller, depending on its kind, so both are asked.
    /// </summary>
    public bool IsEquipped(string id) => potLayouter.IsPlaced(id) || potController?.IsPlaced(id) == true;

    public void RemoveCurrentSoundItem() => potLayouter.RemoveFixedItem(ItemType.Sound);

    protected override void OnUpdate() => potController?.Update();

    protected override void OnDestroy() => following.Dispose();

    void Show(bool active)
    {
        Node.Active = active;
        // These hang under the second camera, so switching the room's own node isn't enough to
        // hide them.
        foreach (var backdrop in subCamera.Node.Children) backdrop.Active = active;
    }

    void HideMixBackground()
    {
        // Reset along with the sprites, or the next DisplayMixBackground(true) would return early
        // and show nothing.
        mixBgEnable = false;
        foreach (var sprite in mixBg)
        {
            Tween.Kill(sprite);
            sprite.Node.Active = false;
        }
    }
}
