/*
 * Sets up a story's pose in the room and photographs it. CreatePausePhoto picks one method by the
 * pause type; that method orders the avatars, loads their clips, finds them places, freezes them
 * at a chosen moment and ends in ShootAsync. They share the avatars and the furniture that
 * BuildSetAsync has put up, so it has to run first. A null result, or an exception other than a
 * cancellation, makes ToShoot take the fallback photo, which comes back here through
 * CreateRandomPausePhoto with anyCell set.
 */
namespace Varnel.Ostrel.Memories;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Room;
using static Varnel.Ostrel.Avatar.AvorinDef;

// The poses that code sets up. Each gives null if the story doesn't fit it.
partial class PhotoStudio
{
    /// <summary>
    /// SetPosition hands the back offsets to the avatar's back items: the far one for tree poses
    /// and for four who pose together, the near one for other free poses.
    /// </summary>
    const int NearBackOffset = -20, FarBackOffset = -100, GroupDraws = 12;

    static readonly AnimationType[] harvests = [AnimationType.HarvestA, AnimationType.HarvestB, AnimationType.HarvestC];

    /// <summary>
    /// The entries go by place in the shuffled pair, the first to the left cell. Only the toilet
    /// has two different poses, so there the shuffle also decides who takes which.
    /// </summary>
    static readonly Dictionary<CareType, AnimationType[]> restPoses = new()
    {
        [CareType.CareToilet] = [AnimationType.ToiletIdleA, AnimationType.ToiletIdle2A],
        [CareType.CareBath] = [AnimationType.BathIdle2, AnimationType.BathIdle2],
        [CareType.CareSleep] = [AnimationType.BedIdle2Loop, AnimationType.BedIdle2Loop],
        [CareType.CareFureai] = [AnimationType.FureaiIdle, AnimationType.FureaiIdle],
    };

    /// <summary>Two pairs around a cell, the second in front.</summary>
    static readonly Vector2Int[] groupCells = [new(-1, 1), new(1, -1), new(-6, 0), new(0, -6)];
    /// <summary>
    /// With a draw that lands on this very cell, the group stands on (11, 13), (13, 11), (6, 12)
    /// and (12, 6).
    /// </summary>
    static readonly Vector2Int groupCenter = new(12, 12);

    /// <summary>What may stand in front of a group.</summary>
    static readonly (ItemType Type, float Height)[] groupScreens =
        [(ItemType.SelfMotion, PetHeight), (ItemType.DecoLeft, DecorationHeight), (ItemType.DecoRight, DecorationHeight)];

    /// <summary>
    /// Faces go by place in the posing order, not by avatar: after a shuffle, the first face
    /// belongs to whoever poses first.
    /// </summary>
    async Task<Texture?> CreatePausePhoto(MemoriesPhotoInfo info, StoryInfo story)
    {
        // A pose with its own template wins over the pause type, and its timeline takes no
        // separate faces, so none are loaded.
        if (info.UniqueAsset != "") return await CreateTimelinePausePhoto(info.UniqueAsset, story);

        // Without names there is still one null entry per avatar, so that faces[index] stays
        // within the array.
        var faces = story.FacialAnimationPath is [_, ..] names ? await LoadClipsAsync(names) : new Clip?[avorins.Length];
        // The range arm counts on the enum keeping the tree types side by side, from GiveWaterSelf
        // to Harvested. Types without an arm end in the free pose; with anyCell false, a crowded
        // floor throws there and leads to the fallback.
        return info.PauseType switch
        {
            MemoriesPauseType.CareToilet => await CreateCareItemPausePhoto(ItemType.Toilet, faces),
            MemoriesPauseType.CareBath => await CreateCareItemPausePhoto(ItemType.Bath, faces),
            MemoriesPauseType.CareSleep => await CreateCareItemPausePhoto(ItemType.Bed, faces),
            >= MemoriesPauseType.GiveWaterSelf and <= MemoriesPauseType.Harvested => await CreateTreePausePhoto(info.PauseType, faces),
            MemoriesPauseType.CareToiletIdle => await CreateCareIdlePausePhoto(CareType.CareToilet, faces),
            MemoriesPauseType.CareBathIdle => await CreateCareIdlePausePhoto(CareType.CareBath, faces),
            MemoriesPauseType.CareSleepIdle => await CreateCareIdlePausePhoto(CareType.CareSleep, faces),
            MemoriesPauseType.CareFureaiIdle => await CreateCareIdlePausePhoto(CareType.CareFureai, faces),
            MemoriesPauseType.CareFureai => await CreateTimelineObjectPhoto(story.DisplayInfo.TargetItemId, faces),
            _ => await CreateRandomPausePhoto(info.Assets, faces, info.IsTogether, info.Position, anyCell: false),
        };
    }

    /// <summary>The first two of the posing order water or harvest; their hosts, if there are any, rejoice.</summary>
    async Task<Texture?> CreateTreePausePhoto(MemoriesPauseType type, Clip?[] faces)
    {
        // The number of avatars has to fit the type, or the pose is given up. When the story's
        // pair is the one that receives, the order is turned round: A, B, C, D becomes C, D, A, B,
        // so the guests C and D act and A and B rejoice.
        Avorin[]? order = (type, avorins.Length) switch
        {
            (MemoriesPauseType.GiveWaterSelf or MemoriesPauseType.HarvestSelf, 2) => Shuffled(avorins),
            (MemoriesPauseType.GiveWaterOther or MemoriesPauseType.HarvestOther, 4) => avorins,
            (MemoriesPauseType.GivenWater or MemoriesPauseType.Harvested, 4) => [.. avorins[2..], .. avorins[..2]],
            _ => null,
        };
        // This counts on the watering types standing before HarvestSelf in the enum.
        var isHarvest = type >= MemoriesPauseType.HarvestSelf;
        // Only a harvest needs the tree itself, since it must be paused too; watering goes on
        // without one.
        var tree = potLayouter.Find(ItemType.Tree) as TreeObject;
        if (order == null || (isHarvest && tree == null)) return null;

        // A missing clip throws here, before any avatar has been moved.
        var clips = await LoadPoseClipsAsync([.. order.Select((avorin, index) => avorin.Personality!.GetAnimationPath(ActionOf(index)))]);
        // The two who act decide the shared moment: a "Photo" event in either clip, else a random
        // one.
        var time = BestMoment(clips[..2]);
        var isPair = order.Length == 2;
        var cells = isPair ? PotDefine.MyPotPosition : PotDefine.VisitPotPositions;
        var directions = isPair ? PotDefine.MyPotDirection : PotDefine.VisitPotDirection;
        foreach (var (index, avorin) in order.Index())
        {
            PhotoHideItems(avorin, clips[index].Name);
            SetPosition(avorin, cells[index], directions[index], FarBackOffset, forceOrder: true);
            // Those who rejoice may be held at a marked moment of their own, as they needn't match
            // the tree; without a mark they share the actors' time.
            avorin.Animation.PlayPause(clips[index], faces[index], index < 2 ? time : MarkedMoment(clips[index]) ?? time);
        }
        // The tree is held at the actors' moment, so that it matches their hands.
        if (isHarvest) tree!.HarvestPause(time);
        return await ShootAsync(together: true, offsetY: isPair ? 1.2f : 2, offsetSize: isPair ? 1 : 0);

        AnimationType ActionOf(int index) =>
            index >= 2 ? AnimationType.Rejoice : isHarvest ? harvests[Dice.Next(0, harvests.Length)] : AnimationType.Watering;
    }

    /// <summary>
    /// Only a pair can use a care item, and the room must have that item; otherwise the pose is
    /// given up.
    /// </summary>
    async Task<Texture?> CreateCareItemPausePhoto(ItemType type, Clip?[] faces)
    {
        if (avorins.Length != 2 || potLayouter.Find(type) is not { } item) return null;

        // The lock settings go by the avatars' own order, so they are set before the shuffle;
        // afterwards an index would no longer tell whose items they are.
        var care = UserModel.Care;
        foreach (var (index, avorin) in avorins.Index())
            avorin.Render.SetEquipLockSetting(care.CareEquipLockItemTypes, care.CareEquipLockItems[index]);

        // In bed the two keep their order; at the toilet or in the bath either may come first.
        var order = type == ItemType.Bed ? avorins : Shuffled(avorins);
        using var animation = new CareObjectAnimation(order, assetHandler.Animation, soundPlayer: null);
        try
        {
            await animation.PlayPause(item, faces, NormalizeValue()).WaitAsync(Gone);
            return await ShootAsync(together: true);
        }
        finally
        {
            // The item belongs to the room and outlives this pose, so its pause must end after a
            // failure too: the fallback photo is taken in the same room.
            CareObjectAnimation.StopPause(item);
        }
    }

    /// <summary>
    /// Shows a pair resting side by side on the open floor, without the care item. If no two
    /// neighbouring cells are free, GetTargetAdjacentCells throws and the fallback takes over.
    /// </summary>
    async Task<Texture?> CreateCareIdlePausePhoto(CareType careType, Clip?[] faces)
    {
        if (avorins.Length != 2) return null;

        var time = NormalizeValue();
        var cells = GetTargetAdjacentCells(ItemType.None, anyCell: false);
        var order = Shuffled(avorins);
        var clips =
            await LoadPoseClipsAsync([.. order.Zip(restPoses[careType], (avorin, pose) => avorin.Animation.GetAnimationPath(pose))]);
        foreach (var (index, avorin) in order.Index())
        {
            if (careType == CareType.CareBath) AvorinCreator.SetDecoration(avorin, AvorinDecorationType.Dust, attach: true);
            SetPosition(avorin, cells[index], Facing(index), backOrderOffset: 0, forceOrder: true);
            avorin.Animation.PlayPause(clips[index], faces[index], time);
        }
        return await ShootAsync(together: true);
    }

    /// <param name="anims">For each avatar a clip or the name of an <see cref="AnimationType"/>; none leaves it to them.</param>
    async Task<Texture> CreateRandomPausePhoto(
        IReadOnlyList<string> anims, Clip?[] faces, bool together, ItemType specifiedPosition, bool anyCell)
    {
        // Names, faces and places below all go by this shuffled order, so chance decides who gets
        // which.
        var order = Shuffled(avorins);
        // All is true for an empty list as well, which is what the fallback passes. The choice may
        // also change whether they pose together, and that affects both the places and the camera.
        if (anims.All(name => name == "")) (anims, together) = ChooseAnimations(order, together);

        // Zip stops at the shorter list, so there must be a name for each avatar; with fewer,
        // clips[index] fails below.
        var clips = await LoadPoseClipsAsync([.. order.Zip(anims, ResolveName)]);
        // The places are found before anyone is moved, so a full floor throws while the avatars
        // are still untouched.
        var places = CreateParams(clips, together, specifiedPosition, anyCell);
        foreach (var (index, avorin) in order.Index())
        {
            var (time, cell, direction) = places[index];
            PhotoHideItems(avorin, clips[index].Name);
            SetPosition(avorin, cell, direction, together && order.Length == 4 ? FarBackOffset : NearBackOffset, forceOrder: false);
            avorin.Animation.PlayPause(clips[index], faces[index], time);
        }
        return await ShootAsync(together);
    }

    /// <summary>Those who have no action in common each do their own.</summary>
    static (IReadOnlyList<string> Anims, bool Together) ChooseAnimations(Avorin[] order, bool together)
    {
        var personalities = Array.ConvertAll(order, avorin => avorin.Personality);
        // Avatars that needn't pose together still try a common action on half of the draws. A
        // count of 0 stands for not trying, and like one or three avatars it gives an empty list.
        List<string> common = (together || !OneIn(2) ? order.Length : 0) switch
        {
            2 => [.. AnimationTypeDefine.GetRandomCoordAnimationPaths(personalities)],
            4 when OneIn(2) => [.. AnimationTypeDefine.GetVisitCoordAnimationPaths(personalities)],
            4 => [.. AnimationTypeDefine.GetVisitTalkAnimationPaths(personalities)],
            _ => [],
        };
        // The flag follows what was found, not what was asked: a pair without a common action
        // comes back as false even if together was true.
        return common.Count > 0 ? (common, true) : ([.. personalities.Select(one => one!.GetSoloSimpleActionPath())], false);
    }

    /// <summary>
    /// The name of an enum member is looked up through the avatar, so one name can give two avatars
    /// different clips. Anything else, a number in text included, is taken as a clip's path.
    /// </summary>
    static string ResolveName(Avorin avorin, string name) =>
        Enum.IsDefined(typeof(AnimationType), name) ? avorin.Animation.GetAnimationPath(Enum.Parse<AnimationType>(name)) : name;

    /// <summary>
    /// The result goes by the index of the clips, one place for each avatar.
    /// </summary>
    RandomPauseParam[] CreateParams(Clip[] clips, bool together, ItemType specifiedPosition, bool anyCell)
    {
        // One or three avatars have no arrangement as a group, so they stand apart even if
        // together is set, each with its own moment and direction.
        if (!together || avorins.Length is not (2 or 4))
        {
            var apart = FindRandomPosition(avorins.Length, specifiedPosition, anyCell);
            return [.. apart.Select((cell, index) => new RandomPauseParam(BestMoment(clips[index]), cell, RandomDirection()))];
        }

        // Clips that belong together must be held at the same moment, or the gestures wouldn't
        // meet.
        var time = BestMoment(clips);
        var cells = avorins.Length == 2 ? GetTargetAdjacentCells(specifiedPosition, anyCell) : GetGroupCells(anyCell);
        return [.. cells.Select((cell, index) => new RandomPauseParam(time, cell, Facing(index)))];
    }

    /// <summary>Of some draws the one that hides the fewest.</summary>
    Vector2Int[] GetGroupCells(bool anyCell) => Enumerable.Range(0, GroupDraws)
        .Select(_ => FindRandomPosition(1, groupCenter, range: 3, anyCell)[0])
        .Select(center => Array.ConvertAll(groupCells, offset => center + offset))
        .MinBy(cells => cells.Count(cell => groupScreens.Any(screen => IsBehind(screen.Type, cell, screen.Height))))!;

    /// <summary>The two of a pair look at each other.</summary>
    static Direction Facing(int index) => index % 2 == 0 ? Direction.RIGHT_DOWN : Direction.LEFT_DOWN;

    /// <summary>
    /// NormalizeTime is a fraction of the clip's length: an event at 1.5 seconds of a clip of 2
    /// gives 0.75.
    /// </summary>
    readonly record struct RandomPauseParam(float NormalizeTime, Vector2Int Cell, Direction Direction);
}
