/*
 * Loads the booth that the link names, places the avatars in it and lets a second camera paint
 * them into the render target that the viewfinder layer shows. Load goes in order: the server's
 * info, sound and pictures, avatars, the camera, and then the layers that depend on it. Gestures
 * move that camera, while the shutter turns its target into currentPhoto, which the confirm page
 * saves or shares. The server hears of a save or a share only after it has succeeded on the
 * device.
 */
namespace Varnel.Ostrel.Memories;

using System.Text.RegularExpressions;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PhotoBooth;

/// <summary>The player photographs avatars in a painted booth. A link names it as "photo_booth_id=ID".</summary>
public sealed partial class PhotoBoothScene : AbstractScene
{
    const string IdKey = "photo_booth_id", SharedName = "Image.png";
    const float AvorinSizePosOffset = 0.8f, BlendTime = 0.2f;

    [FromTemplate] WorldSprite photoBoothSprite = null!, photoFrontSprite = null!;

    PhotoBoothCamera? avatarCam;
    PhotoBoothConfirmLayer? confirmLayer;
    GetInfoReply? info;
    string photoBoothId = "";
    /// <summary>
    /// The scene owns this texture: ShootAsync destroys the earlier shot before taking the next,
    /// and Unload destroys the last.
    /// </summary>
    Texture? currentPhoto;

    protected override async Task Load((string Key, object Value)[] args)
    {
        await LoadPhotoBoothInfoAsync(SchemeParameter);
        // A link without an ID, a call without an answer and a layout that gives no list all end
        // here, before anything is built.
        if (info == null || AvatarLayoutList.FromJson(info.AvatarDetail?.LayoutJson) is not { } layouts)
        {
            OnBack();
            return;
        }

        SoundHandler.PlayBgm(Service.EventSkin.GetCurrentBgmPath(SceneType.Pot));
        await AssetLoader.Sound.LoadAsync(SoundGroup.SystemSe, SeType.PhotoBoothShutter.ToName(), "").FirstAsync();
        // WhenAll returns its results in the order of the tasks, whichever ends first, so the
        // order here fixes the indices: 0 booth, 1 front, 2 background.
        string[] urls = [info.PhotoBoothUrl, info.FrontUrl, info.BackgroundUrl];
        var pictures = await Task.WhenAll(urls.Select(url => AssetLoader.RawImage.LoadAsync(url).FirstAsync()));
        SetPhotoBoothImage(photoBoothSprite, pictures[0]);
        SetPhotoBoothImage(photoFrontSprite, pictures[1]);
        SetupAvorins(await AvorinCreator.CreateAsync(Outfits(info.AvatarDetail ?? new()), Node), layouts);

        avatarCam = new PhotoBoothCamera(Node).AddTo(this);
        var gestures = await OpenAsync<GestureLayer>();
        gestures.SetSpace(avatarCam.Camera);
        gestures.OnTransform.Subscribe(avatarCam.OnScroll).AddTo(this);
        gestures.OnPinch.Subscribe(avatarCam.OnZoom).AddTo(this);

        var booth = await OpenAsync<PhotoBoothLayer>();
        booth.Setup(avatarCam.Target, pictures[2], info.TopColor.ToColor(), info.BottomColor.ToColor());
        booth.ShutterObservable.SubscribeFlow(() => ShootAsync(avatarCam, booth)).AddTo(this);
        booth.DressUpObservable.Subscribe(_ => OnDressUp()).AddTo(this);
        booth.CloseObservable.Subscribe(_ => OnBack()).AddTo(this);
    }

    protected override void OnBack() => SceneHandler.LoadScene(SceneType.Pot);

    protected override void SchemeAction(string scheme) => LoadPhotoBoothInfoAsync(scheme).Forget(Gone);

    protected override async Task Unload()
    {
        // The layers go first, because the preview may still show the texture that is destroyed
        // next.
        await LayerHandler.ClearLayerAsync(LayerType.Back, LayerType.Middle, LayerType.Front);
        currentPhoto?.Destroy();
        await base.Unload();
    }

    async Task LoadPhotoBoothInfoAsync(string scheme)
    {
        // Another key, or no "=" at all, leaves the ID and info as they were.
        // "photo_booth_id=12=x" gives "12", as further parts are dropped.
        if (scheme.Split('=') is not [IdKey, var id, ..]) return;

        photoBoothId = id;
        info = await Network.TryCallAsync(to => new PhotoBooth.PhotoBoothClient(to).GetInfoAsync(new() { PhotoBoothId = id }));
    }

    /// <summary>Whoever has no outfit stays away, and so does everybody after them.</summary>
    IEnumerable<Coordinate> Outfits(Proto.Announcement.AvatarAnnouncementDetail detail) => detail.UseUserAvatar
        .Select((isOwn, index) =>
            isOwn ? UserModel.Fashion.Coordinates.ElementAtOrDefault(index) : detail.AvatarCoorde.ElementAtOrDefault(index))
        .TakeWhile(outfit => outfit != null).OfType<Coordinate>();

    static void SetPhotoBoothImage(WorldSprite sprite, Texture? picture)
    {
        sprite.Node.Active = picture != null;
        if (picture == null) return;

        sprite.Sprite = new(picture, new(0, 0, picture.Width, picture.Height), new(0.5f, 0.5f));
        // Pictures of all sizes come out as large as one of 702 by 944 pixels: one of 1404 by 1888
        // gets the scale 0.5. Without the casts the integer division would make that 0.
        sprite.Node.Scale = new((float)PhotoBoothCamera.Width / picture.Width, (float)PhotoBoothCamera.Height / picture.Height, 1);
    }

    /// <summary>The first stands in front. Tall hats and wide tails may make all smaller.</summary>
    static void SetupAvorins(Avorin[] avorins, AvatarLayout[] layouts)
    {
        foreach (var (avorin, layout) in avorins.Zip(layouts)) avorin.SetDirection(layout.Direction);
        // Zip runs only when the next statement spreads it, so each Reach is read after all
        // directions are set. It stops at the shorter list, which keeps avatars without a layout
        // out of the fit.
        var figures = avorins.Zip(layouts, (avorin, layout) =>
            (layout.Position * AvorinSizePosOffset, layout.Scale * AvorinSizePosOffset, avorin.Reach));
        // Half the booth's size in world units, 3.51 by 4.72, the same bounds that the camera
        // keeps to.
        var fit = StageFit.Of([.. figures], PhotoBoothCamera.Width / 200f, PhotoBoothCamera.Height / 200f);
        foreach (var (index, avorin) in avorins.Index())
        {
            // Three avatars get the orders 3, 2 and 1.
            avorin.Render.UpdateOrderForce(avorins.Length - index);
            avorin.Node.Active = index < layouts.Length;
            if (layouts.ElementAtOrDefault(index) is not { } layout) continue;

            // Position and scale take the same factor here as in the figures above; otherwise the
            // fit would be reckoned for other sizes than those shown. A layout scale of 1 with a
            // fit of 0.5 ends as 0.4.
            avorin.Node.Position = new(fit.Place(layout.Position * AvorinSizePosOffset), 0);
            avorin.SetScale(layout.Scale * AvorinSizePosOffset * fit.Scale);
            if (layout.Animation is { Types.Length: > 0 } preset) PlayAvatarAnimationAsync(avorin, preset).Forget(avorin.Gone);
        }
    }

    /// <summary>
    /// Plays as many clips as the preset has types, each after the one before has ended, and begins
    /// again if the preset loops. Such a loop has no end of its own; the waits tie it to the
    /// avatar's life.
    /// </summary>
    static async Task PlayAvatarAnimationAsync(Avorin avorin, AvatarAnimationPreset preset)
    {
        do
        {
            foreach (var next in preset.Types)
            {
                var isOver = false;
                // A random preset draws anew at each turn, so one type may come twice in a round
                // and another not at all.
                var type = preset.IsRandom ? preset.Types[Dice.Next(0, preset.Types.Length)] : next;
                avorin.Animation.Play(type, BlendTime, loop: false, () => isOver = true);
                // At least one frame passes per clip. A looping preset whose clips report their
                // end at once could otherwise spin without giving the frame back.
                await Wait.Frames(1, avorin.Gone);
                await Wait.Until(() => isOver, avorin.Gone);
            }
        }
        while (preset.IsLoop);
    }

    async Task ShootAsync(PhotoBoothCamera camera, PhotoBoothLayer booth)
    {
        // The shutter returns only when the preview is cleared, so the earlier shot is no longer
        // on show by now.
        currentPhoto?.Destroy();
        var photo = currentPhoto = camera.Target.CreateNestavelTexture();
        SoundHandler.PlaySystemSe(SeType.PhotoBoothShutter.ToName());
        booth.SetPreviewPhoto(photo);
        await booth.FlashAsync();
        // The player may leave during the flash; then no page may open for a booth that is gone.
        if (booth.Live() == null) return;

        confirmLayer = await OpenAsync<PhotoBoothConfirmLayer>();
        confirmLayer.SaveObservable.Subscribe(_ => SavePhotoToLocal(photo)).AddTo(confirmLayer);
        confirmLayer.ShareObservable.Subscribe(_ => OnSaveAndShare(photo)).AddTo(confirmLayer);
        // However the page closes, the live picture and the shutter come back. When the scene
        // unloads, the booth may be gone before this runs, hence Live.
        confirmLayer.OnCloseAction(() => booth.Live()?.SetPreviewPhoto(null));
    }

    /// <summary>
    /// CloseConfirm runs before the result popup. The server's answer isn't awaited, and a failed
    /// save isn't reported to it.
    /// </summary>
    void SavePhotoToLocal(Texture photo) => Service.SaveToLocal.SavePhoto(photo, CloseConfirm, closed: isSaved =>
    {
        if (isSaved)
            Network.TryCallAsync(to => new PhotoBooth.PhotoBoothClient(to).SaveAsync(new() { PhotoBoothId = photoBoothId })).Forget();
    });

    /// <summary>Sharing puts the picture into the gallery itself, and fails only when that does. It shows nothing by itself.</summary>
    void OnSaveAndShare(Texture photo)
    {
        if (Device.Share(Unescape(info?.TwitterTag ?? ""), picture: photo, fileName: SharedName) != ShareResult.Shared)
        {
            // The confirm page stays open here, so the player can try again.
            Service.SaveToLocal.ReportPhotoFailure();
            return;
        }

        CloseConfirm();
        Service.Header.AddToast(ToastType.Check, PhotoGallery.SavedMessage);
        Network.TryCallAsync(to => new PhotoBooth.PhotoBoothClient(to).ShareAsync(new() { PhotoBoothId = photoBoothId })).Forget();
    }

    void CloseConfirm() => confirmLayer.Live()?.Close();

    void OnDressUp()
    {
        // Keeps the whole link parameter, not the bare ID, and must do so before the scene
        // changes.
        TemporaryData.Add(TemporaryKey.PhotoBoothId, SchemeParameter);
        SceneHandler.LoadScene(SceneType.Dressup);
    }

    /// <summary>A backslash that begins no escape stays as it is.</summary>
    static string Unescape(string text) => Escape().Replace(text, escape => Regex.Unescape(escape.Value));

    /// <summary>
    /// Only these escapes reach Regex.Unescape, which throws on ones it doesn't know, such as a
    /// backslash at the text's end. Matches run from the left, so two backslashes and an "n" become
    /// one backslash and an "n", not a line break.
    /// </summary>
    [GeneratedRegex(@"\\([nrt\\]|u[0-9a-fA-F]{4})")]
    private static partial Regex Escape();
}
