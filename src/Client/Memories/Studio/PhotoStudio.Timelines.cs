/*
 * Poses avatars on the anchors of a timeline instead of on cells of the floor.
 * CreateTimelinePausePhoto clones a pose's template, casts the avatars in its roles, fills in the
 * story's item or market stall, freezes it and takes the photo. CreateTimelineObjectPhoto lets the
 * first pair play with an item in the room and puts a second pair on a cloned pose beside it.
 * Avatars become children of the clone, so both methods end in Strike, which takes them off before
 * it destroys the clone. They share currentCamera, which Strike also drops, so that a fallback
 * starts with a new one.
 */
namespace Varnel.Ostrel.Memories;

using System.Globalization;
using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.EventFleaMarket;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

// The poses that a timeline sets up: that of a pose's own template, or of a contact item in the room.
partial class PhotoStudio
{
    /// <summary>
    /// A part's name is this word and a number that counts from 1: "stand1" shows the first of the
    /// goods.
    /// </summary>
    const string PoseFolder = "animation/pause/", StandName = "stand";
    const float ShelfDrop = 32, ContactCameraSize = 3.2f;

    async Task<Texture?> CreateTimelinePausePhoto(string assetName, StoryInfo story)
    {
        // Nothing has been changed yet if the template is missing, so null is enough here; from
        // the clone on, the finally block has to clean up.
        var loading = assetHandler.NonCacheTemplate.LoadAsync(PoseFolder + assetName, assetName, "").FirstAsync(Gone);
        if (await loading is not { } template) return null;

        var stage = template.Clone(null);
        try
        {
            var service = stage.Get<TimelineService>() ?? throw new InvalidDataException($"{assetName} has no timeline");
            // What the clips put into the avatars' hands must be loaded before the timeline is
            // frozen, or it could be missing from the photo.
            await PreloadAnimationObjectAsync(service.GetAdditiveObjectNames());
            // Avatars and timeline are all held at this one moment, so that they fit together.
            var time = NormalizeValue();
            // The timeline moves the camera here, in place of SetCameraPositionAsync.
            // CreatePhotoAsync later gets this same camera from CreateCamera.
            service.Bind("Camera", CreateCamera().Node.Add<Animator>());

            // A template with this node brings its own set. The room's pet then leaves, the
            // avatars' sorting is forced, a stall can be filled and the figures are fitted to the
            // view.
            var backdrop = service.FindTransform("BGObject");
            if (backdrop != null) potLayouter.RemoveFixedItem(ItemType.SelfMotion);
            foreach (var (index, avorin) in SortAvorins(story.DisplayInfo.PelorinPositionType).Index())
                Cast(avorin, service, ActionComponent.AnchorName(index), time, hasBackdrop: backdrop != null);

            await SetItemSprite(IconIn(service.FindTransform("ReplaceItemSprite")), story.DisplayInfo.TargetItemId);
            if (backdrop != null && story.FleaMarketInfo is { } stall)
                await Task.WhenAll(backdrop.Below<WorldSprite>().Select(part => FillStallPartAsync(part, stall)));

            // This comes after the casting, since the roles must be bound to be posed, and before
            // FitInAsync, which measures where the timeline has put the anchors.
            service.PlayPause(time);
            if (backdrop != null) await FitInAsync();
            return await CreatePhotoAsync();
        }
        finally
        {
            Strike(stage);
        }
    }

    /// <summary>
    /// The role names both the anchor and the timeline's track. Without an anchor the avatar stays
    /// where it is and only takes the animation.
    /// </summary>
    void Cast(Avorin avorin, TimelineService service, string role, float time, bool hasBackdrop)
    {
        if (service.FindTransform(role) is { } place)
        {
            // A mirrored anchor would flip the avatar's picture, so the mirroring becomes a
            // direction: a scale of -1.2 turns into 1.2 with RIGHT_DOWN. The sign has to be read
            // before Math.Abs removes it.
            var isMirrored = place.Scale.X < 0;
            place.Scale = place.Scale with { X = Math.Abs(place.Scale.X) };
            avorin.PauseSpringBones();
            // At scale 1 the anchor alone decides the size; Strike puts the default scale back.
            avorin.SetScale(1);
            avorin.Node.SetParent(place);
            avorin.SetDirection(isMirrored ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN);
            avorin.Render.UpdateOrder(IsometricProjection.CalculateOrderInLayer(place.WorldPosition));
            avorin.Render.SetBackItemOffset(NearBackOffset);
            avorin.ResumeSpringBones();
            if (hasBackdrop) avorin.Render.UpdateOrderForce(layerName: "", order: 0);
        }

        service.Bind(role, avorin.Animation.Animator);
        // The repository lives on the stage, so Strike has to unset it before the stage is
        // destroyed.
        avorin.Animation.SetObjectRepository(service);
        avorin.Animation.PlayPauseEvent(service.GetAnimationEvent(role, time), time);
        PhotoHideItems(avorin, service.GetTimelineAnimationClipName(role));
    }

    /// <summary>On a painted set the camera can't step back for wide tails and wings, so they make all smaller.</summary>
    async Task FitInAsync()
    {
        // The anchors take the places of the frozen moment in the next frame; measured earlier,
        // they would still be at their old ones.
        await Wait.Frames(1, Gone);
        // Only the camera's X counts, so distances are taken from its middle line and from height
        // 0: with the camera at (3, 2), a figure at (5, -1) lies at (2, -1).
        var middle = currentCamera!.Node.WorldPosition.X * Vector2.UnitX;
        // Parent is the anchor that Cast has set, so on a painted set every avatar needs one.
        var figures = avorins.Select(avorin => (Place: avorin.Node.Parent!, avorin.Reach)).ToList();
        var fit = StageFit.Of(
            [.. figures.Select(figure => (figure.Place.WorldPosition.Flat() - middle, figure.Place.WorldScale.Y, figure.Reach))],
            currentCamera.Size);
        // The anchors are moved and scaled, not the avatars on them, and their depth stays as it
        // was.
        foreach (var (place, _) in figures)
        {
            place.WorldPosition = new(middle + fit.Place(place.WorldPosition.Flat() - middle), place.WorldPosition.Z);
            place.Scale *= new Vector3(fit.Scale, fit.Scale, 1);
        }
    }

    async Task FillStallPartAsync(WorldSprite part, FleaMarketStoryInfo stall)
    {
        var interior = stall.Interior ?? new();
        // "stand2" gives 2, while "stand", "standX" and "shelf" give 0, which means that the part
        // is no stand.
        var number = part.Name.StartsWith(StandName, StringComparison.Ordinal) && int.TryParse(part.Name[StandName.Length..], out var k)
            ? k
            : 0;
        var url = part.Name switch
        {
            "background" => interior.BackgroundUrl,
            "header" => interior.HeaderUrl,
            "footer" => interior.FooterUrl,
            "shelf" => interior.ShelfUrl,
            _ => number > 0 ? interior.StandUrl : "",
        };
        // The goods are filled in before the picture is loaded, so they show even if the stand has
        // no picture of its own. A stand beyond the end of the list gets null and is hidden.
        if (number > 0) await FillStandAsync(part.Node, stall.DisplayList.ElementAtOrDefault(number - 1));
        if (await assetHandler.RawImage.LoadAsync(url).FirstAsync(Gone) is not { } picture) return;

        // An interior's pictures come in any density, so each takes the width of the one that it replaces.
        var density = part.Sprite is { } own ? picture.Width * own.Density / own.Area.Width : 1;
        // A sprite 200 pixels wide at density 100 covers 2 units; a picture of 400 pixels gets
        // density 200 and covers 2 units again.
        part.Sprite = new(picture, new(0, 0, picture.Width, picture.Height), new(0.5f, 0.5f)) { Density = density };
        // The drop shrinks as the picture grows: a height of 256 pixels lowers the shelf by 0.125.
        if (part.Name == "shelf") part.Node.Position -= Vector3.UnitY * ShelfDrop / picture.Height;
    }

    async Task FillStandAsync(Node stand, FleaMarketItemInfo? goods)
    {
        // Goods without an id hide the stand just as missing goods do; SetItemSprite then leaves
        // the icon alone.
        stand.Active = goods is { ItemId: not "" };
        if (goods == null) return;

        // The invariant culture gives "999,999" on any machine, whatever its language.
        stand.Search("price")?.Get<Label>()?.Text = goods.Price.ToString("n0", CultureInfo.InvariantCulture);
        stand.Search("soldout")?.Active = goods.SoldOut;
        await SetItemSprite(IconIn(stand), goods.ItemId);
    }

    static ItemIconSprite? IconIn(Node? node) => node?.Below<ItemIconSprite>().FirstOrDefault();

    /// <summary>The first pair plays with the item; a second one looks on.</summary>
    async Task<Texture?> CreateTimelineObjectPhoto(string targetItemId, Clip?[] faces)
    {
        // The pose is given up for one or three avatars, for an item that isn't in the room, and
        // below for an item without a timeline.
        if (avorins.Length is not (2 or 4) || potLayouter.Find(targetItemId) is not { } item) return null;
        if (!item.TryGetTimelineObject(out var service)) return null;

        await PreloadAnimationObjectAsync(service.GetAdditiveObjectNames());
        var animation = new TimelineObjectAnimation(avorins[..2]);
        TimelineService? onlookers = null;
        try
        {
            animation.PlayPause(item, service, item.TryGetTimelineObjectParameter(out var parameter) ? parameter : null, faces);
            // A pair is framed by where its avatars stand; with four, PoseOnlookers places the
            // camera itself.
            if (avorins.Length == 2) await SetCameraPositionAsync(together: true, offsetY: 0.4f, offsetSize: 0.9f);
            else
            {
                // The clone hangs on the item, so the positions in PoseOnlookers are measured from
                // it.
                onlookers = fureaiPhotoPauseTemplate?.Clone(item.Node) ?? throw new InvalidOperationException("No pose for onlookers");
                PoseOnlookers(onlookers, item);
            }
            return await CreatePhotoAsync(WaitMilliSecondsFureiai);
        }
        finally
        {
            // After a cancellation ToShoot doesn't restore the room either, so the item is left as
            // it is. With a pair there is no clone, and Strike returns at once.
            if (!Gone.IsCancellationRequested) animation.StopPause(item);
            Strike(onlookers?.Node);
        }
    }

    void PoseOnlookers(TimelineService pose, PotObject item)
    {
        var camera = CreateCamera();
        camera.Size = ContactCameraSize;
        camera.Node.WorldPosition = item.Node.ToWorld(new(0, 1, -5));
        pose.Node.Position = new(0, -4, -1);

        // An item at the room's side would show what lies beyond its edge.
        var inwards = PastSide(camera);
        camera.Node.Position += inwards;
        // Pose and camera move by the same amount, so the onlookers keep their place in the
        // picture while the item shifts towards its side.
        pose.Node.Position += inwards;

        // Nor is there floor on its outer side, so that onlooker joins the other.
        if (inwards.X != 0)
            pose.FindTransform(ActionComponent.AnchorName(inwards.X < 0 ? 0 : 1))?.Position = new(Math.Sign(inwards.X) * 1.1f, 3.5f, -1);

        // The index starts at 0 again, so the third and fourth avatars take the pose's first and
        // second anchors.
        foreach (var (index, avorin) in avorins[2..].Index())
        {
            var role = ActionComponent.AnchorName(index);
            avorin.Render.HideEffectItems(true);
            avorin.Render.HideHandItems(true);
            avorin.Node.SetParent(pose.FindTransform(role));
            // Zero means the anchor itself only once it is the parent, so this has to follow
            // SetParent.
            avorin.Node.Position = Vector3.Zero;
            avorin.SetScale(1);
            avorin.Render.UpdateOrderForce(item.SortOrder + 3);
            avorin.SetDirection(index == 0 ? Direction.LEFT_DOWN : Direction.RIGHT_DOWN);
            pose.Bind(role, avorin.Animation.Animator);
        }
        pose.PlayPause(NormalizeValue());
    }

    /// <summary>The way back for a camera that looks past the room's side.</summary>
    static Vector3 PastSide(Camera camera)
    {
        // The photo is square, so the view reaches as far sideways as camera.Size. If the room
        // ended at 10, a camera of size 3.2 could stand between -6.8 and 6.8, and one at 8 would
        // get -1.2. This takes the room as centred on X = 0, and Math.Clamp throws if the view is
        // wider than the room.
        var (x, reach) = (camera.Node.Position.X, PotCameraHandler.ContentRect.Right - camera.Size);
        return Vector3.UnitX * (Math.Clamp(x, -reach, reach) - x);
    }

    /// <summary>Destroys a template's copy, but not the avatars on it: a failed pose still needs them.</summary>
    void Strike(Node? stage)
    {
        if (stage == null) return;

        // Undoes what Cast and PoseOnlookers did to the avatars. It must come before Destroy,
        // which takes whatever still hangs on the stage with it.
        foreach (var avorin in stage.Below<Avorin>(sleeping: true))
        {
            avorin.Animation.SetObjectRepository(null);
            avorin.Node.SetParent(null);
            avorin.SetScale(AvorinCreator.AvorinDefaultScale);
            avorin.Render.UpdateLayerNameForce(PotLayouter.LayerName);
        }
        stage.Destroy();
        currentCamera?.Node.Destroy();
        // CreateCamera makes a new camera only when this is null; the old one may carry the
        // timeline's animator or a changed size.
        currentCamera = null;
    }
}
