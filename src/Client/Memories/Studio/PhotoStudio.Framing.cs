namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

// What all poses share: chance, places on the floor, and the camera.
partial class PhotoStudio
{
    const float MaxRotation = 10, Air = 0.1f, PetHeight = 1.4f, DecorationHeight = 2.6f;
    const int FrameWidth = 1126, SlotRange = 5, AnyRange = 1000, PairDraws = 8;
    const string ShadowPath = "room/AvatarShadow";

    /// <summary>Where a clip is held: never at its very beginning or end, where avatars only stand.</summary>
    static float NormalizeValue() => Dice.Next(15, 85) * 0.01f;

    /// <summary>Where clips that belong together are held.</summary>
    static float BestMoment(params Clip[] clips) => MarkedMoment(clips) ?? NormalizeValue();

    /// <summary>Clips that look broken in the middle mark their sound moments with the event "Photo".</summary>
    static float? MarkedMoment(params Clip[] clips)
    {
        var marked = from clip in clips from what in clip.Events where what.Name == "Photo" select (float)(what.Time / clip.Length);
        return Shuffled(marked) is [var best, ..] ? best : null;
    }

    static bool OneIn(int chances) => Dice.Next(0, 100) % chances == 0;

    static Direction RandomDirection() => OneIn(2) ? Direction.LEFT_DOWN : Direction.RIGHT_DOWN;

    static T[] Shuffled<T>(IEnumerable<T> values) => [.. values.OrderBy(_ => Dice.Value)];

    Avorin[] SortAvorins(MemoriesStoryPelorinPositionType pelorinPosType) => pelorinPosType switch
    {
        MemoriesStoryPelorinPositionType.PositionRandom => Shuffled(avorins),
        MemoriesStoryPelorinPositionType.PositionRandomPair => [.. avorins.Chunk(2).SelectMany(Shuffled)],
        _ => avorins,
    };

    /// <param name="anyCell">A crowded floor gives what it has, instead of failing the pose.</param>
    Vector2Int[] FindRandomPosition(int count, ItemType specifiedPosition, bool anyCell) =>
        FindRandomPosition(count, RoomSlots.TypeToNearGrid(specifiedPosition), specifiedPosition == ItemType.None ? AnyRange : SlotRange,
            anyCell);

    Vector2Int[] FindRandomPosition(int count, Vector2Int center, int range, bool anyCell)
    {
        List<Vector2Int> chosen = [];
        while (chosen.Count < count)
        {
            var cell = cellMap.GetRandomValidCellWithinRange(center, range, range, HasRoom);
            chosen.Add(HasRoom(cell.X, cell.Y) ? cell
                : anyCell ? cellMap.GetRandomValidCell((_, _) => true)
                : throw new InvalidOperationException("The floor has no room"));
        }
        return [.. chosen];

        bool HasRoom(int x, int y) => !chosen.Exists(other => AreTooClose(other, new(x, y)))
            && IsFree(x + 2, y - 2) && IsFree(x - 2, y + 2) && !IsBehind(ItemType.SelfMotion, new(x, y), PetHeight);
    }

    /// <summary>Whoever stands in front of another would hide their face.</summary>
    static bool AreTooClose(Vector2Int one, Vector2Int other) => (Math.Abs(one.X - other.X) <= 2 && Math.Abs(one.Y - other.Y) <= 2)
        || IsometricProjection.ToScreenSpace(one) - IsometricProjection.ToScreenSpace(other) is { X: > -1.8f and < 1.8f, Y: > -2 and < 2 };

    /// <summary>What stands in front of a cell would hide whoever is there. The story's pet doesn't even hold a cell.</summary>
    bool IsBehind(ItemType type, Vector2Int cell, float height)
    {
        if (potLayouter.Find(type) is not { } item) return false;

        var offset = IsometricProjection.ToScreenSpace(cell) - item.Node.Position;
        return offset.X is > -2.2f and < 2.2f && offset.Y > -0.3f && offset.Y < height;
    }

    bool IsFree(int x, int y) => CellMap.IsValidCell(x, y) && cellMap.GetCellObject(x, y) == null;

    /// <summary>The left and the right place of a pair.</summary>
    Vector2Int[] GetTargetAdjacentCells(ItemType specifiedPosition, bool anyCell)
    {
        for (var draw = 1; ; draw++)
        {
            var cell = FindRandomPosition(1, specifiedPosition, anyCell)[0];
            Vector2Int[] pair = [cell + new Vector2Int(-1, 1), cell + new Vector2Int(1, -1)];
            if (pair.All(place => IsFree(place.X, place.Y)) || (draw == PairDraws && anyCell)) return pair;
            if (draw == PairDraws) throw new InvalidOperationException("The floor has no room for a pair");
        }
    }

    void SetPosition(Avorin avorin, Vector2Int cell, Direction direction, int backOrderOffset, bool forceOrder)
    {
        var position = IsometricProjection.ToScreenSpace(cell);
        var order = IsometricProjection.CalculateOrderInLayer(position);
        avorin.PauseSpringBones();
        avorin.SetPosition(position);
        avorin.SetDirection(direction);
        if (forceOrder) avorin.Render.UpdateOrderForce(order);
        else avorin.Render.UpdateOrder(order);
        avorin.ResumeSpringBones();
        avorin.Render.SetBackItemOffset(backOrderOffset);

        // Without a shadow the avatar would seem to float. A failed pose may have left it one.
        if (avorin.Node.Find(shadowTemplate!.Name) == null) shadowTemplate.Clone(avorin.Node);
    }

    /// <param name="together">Frames everybody; else an avatar is left out now and then.</param>
    async Task SetCameraPositionAsync(bool together, float offsetY, float offsetSize)
    {
        // The avatars take their poses in the next frame.
        await Wait.Frames(1, Gone);

        var camera = CreateCamera();
        var shown = Array.FindAll(avorins, avorin => avorin.SafeActiveSelf) is [_, ..] some ? some : avorins;
        Avorin[] framed = [];
        while (framed.Length == 0) framed = [.. shown.Where(_ => together || !OneIn(8))];

        var tilt = OneIn(4) ? Dice.Next(-MaxRotation, MaxRotation) : 0;
        var crowd = Math.Min(1, framed.Length * 0.25f);
        var spread = framed.Max(avorin => avorin.GetPosition().Y) - framed.Min(avorin => avorin.GetPosition().Y);
        var x = Dice.Next(-0.3f, 0.3f);
        var y = Dice.Next(float.Lerp(1, -0.3f, crowd), float.Lerp(2, spread < 0.8f ? 2 : 1.2f, crowd));
        var size = Dice.Next(0.8f, float.Lerp(1.8f, 2.3f, crowd));

        using var cameraHandler = new PotCameraHandler(camera, FrameWidth, PhotoHeight);
        cameraHandler.ForceFollowing(new(x, y + offsetY), size + offsetSize, Array.ConvertAll(framed, avorin => avorin.Node));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Math.Abs(tilt)));
        var shift = camera.Size * sin / cos;
        camera.Node.WorldPosition += Vector3.UnitX * (camera.Node.WorldPosition.X > 0 ? -shift : shift);
        if (framed.Length > 1) ShowWhole(framed, camera, sin);

        // When the view is tilted, its corners may not leave the room's picture either.
        camera.Node.WorldPosition = cameraHandler.WithinViewport(camera.Node.WorldPosition, camera.Size * (cos + sin));
        camera.Node.Angles = new(0, 0, tilt);
    }

    /// <summary>Moves the camera, and widens its view where needed, until nothing of a group is cut.</summary>
    /// <param name="tilt">The sine of the camera's tilt, by which they take more room.</param>
    static void ShowWhole(Avorin[] framed, Camera camera, float tilt)
    {
        var areas = Array.ConvertAll(framed, avorin => avorin.WorldBounds);
        var min = areas.Select(area => area.Min).Aggregate(Vector2.Min);
        var max = areas.Select(area => area.Max).Aggregate(Vector2.Max);
        var (center, reach) = ((min + max) / 2, (max - min) / 2);
        reach += tilt * new Vector2(reach.Y, reach.X) + new Vector2(Air);
        camera.Size = Math.Max(camera.Size, Math.Max(reach.X, reach.Y));

        var position = camera.Node.WorldPosition;
        var leeway = new Vector2(camera.Size) - reach;
        camera.Node.WorldPosition = new(Vector2.Clamp(position.Flat(), center - leeway, center + leeway), position.Z);
    }

    async Task<Texture> ShootAsync(bool together, float offsetY = 0, float offsetSize = 0)
    {
        await SetCameraPositionAsync(together, offsetY, offsetSize);
        return await CreatePhotoAsync();
    }

    void PhotoHideItems(Avorin avorin, string clipName)
    {
        foreach (var item in avorin.AttachItemList.Where(item => item.ItemType == AvorinItemType.ACCESSORY).ToList())
        {
            if (Master.Item.GetOrDefault(item.itemId) is { } master && PhotoHideFlags.Hides(clipName, master.Type))
                avorin.PushItemFashion(item.itemId);
        }
    }

    async Task SetItemSprite(ItemIconSprite? itemSprite, string itemId)
    {
        if (itemSprite == null || itemId == "") return;

        var isPerfume = Master.Item.GetCategory(itemId) == ItemCategory.PelorinPerfume;
        await itemSprite.SetItemThumbnailAsyncCanAwait(isPerfume ? IconSize.S : IconSize.L, itemId, setNativeSize: false).WaitAsync(Gone);
        if (isPerfume) itemSprite.Node.Scale *= 0.5f;
    }
}
