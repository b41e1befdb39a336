namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;

/// <summary>Describes one photo of the acting player's avatars, with all that its pose needs.</summary>
public sealed class StoryWriter(Call call, long time)
{
    const int CompanionsAsked = 8;

    /// <summary>Photos have dice of their own, so that taking one changes no draw of the world.</summary>
    readonly Random random = new((int)(time / Time.Second + call.Me * 7919 + call.Get<StoryBook>(call.Me).Count));

    RoomLayout Room => call.Get<RoomLayout>(call.Me);

    /// <summary>Any pose that fits the player's life now, and that the day hasn't seen yet.</summary>
    public void WriteDaily()
    {
        var companion = FindCompanion();
        var treasure = Room.ItemIn(ItemType.DecoCenter) is not "" and var piece ? piece : Room.ItemIn(ItemType.Tree);
        var hasStall = Stalls.IsOpen(call, call.Me);
        var taken = call.Get<StoryBook>(call.Me).List.Select(story => story.Info.PauseId).ToHashSet();
        var poses = Stories.PoseBook(call).Poses.Where(pose => pose.Occasion switch
        {
            PoseOccasion.AnyDay => true,
            PoseOccasion.WithCompanion => companion != 0,
            PoseOccasion.WithStall => hasStall,
            _ => false,
        }).ToList();

        // Where the clock is set back again and again, none may be left.
        if (poses.FindAll(pose => !taken.Contains(pose.Info.Id)) is { Count: > 0 } unseen) poses = unseen;

        var chosen = random.Pick(poses, pose => Math.Max(1, pose.Weight));
        Write(chosen, call.Me, chosen.Occasion == PoseOccasion.WithCompanion ? companion : 0, treasure);
    }

    public void Write(Pose pose) => Write(pose, call.Me, companion: 0, targetItemId: "");

    /// <param name="host">In whose room it happens.</param>
    public void Write(Pose pose, long host, long companion, string targetItemId)
    {
        // Whoever plays with a contact item may have a guest looking on.
        if (pose.Info.PauseType == MemoriesPauseType.CareFureai && random.Next(3) == 0) companion = FindCompanion();

        var book = call.Edit<StoryBook>(call.Me);
        var info = Describe(call, pose, host, companion, targetItemId);
        // Devices keep their shots by this id, so it must differ in each world. The players' numbers begin from 1 in all of them.
        info.MemoriesStoryId = $"{call.Get<AccountState>(call.Me).Mycode}-{time:x}-{++book.Count}";
        info.Comment = random.PickInTurn(pose.Comments, book.Comments);
        info.CreateDate = time;
        info.ExpireDate = time + call.Rules.Of<PhotoRules>().StoryHours * Time.Hour;
        info.IsNew = true;

        book.List.RemoveAll(story => story.Info.ExpireDate <= time);
        book.List.Add(new() { Info = info, Companion = companion, ShowsStall = pose.Occasion == PoseOccasion.WithStall });
        call.Notify(call.Me, NoticeKey.StoriesNew, until: info.ExpireDate);
    }

    /// <summary>What a client needs to shoot the acting player's avatars in a pose.</summary>
    public static StoryInfo Describe(Call call, Pose pose, long host, long companion, string targetItemId)
    {
        var outfits = OutfitsOf(call.Me).Concat(companion == 0 ? [] : OutfitsOf(companion)).ToList();
        return new()
        {
            PauseId = pose.Info.Id,
            FacialAnimationPath = { pose.Faces.Count == 0 ? [] : outfits.Select((_, index) => pose.Faces[index % pose.Faces.Count]) },
            DisplayInfo = new()
            {
                CoordinateList = { outfits },
                PotItemList = { call.Get<RoomLayout>(host).Items.Select(item => item.Clone()) },
                PelorinPositionType = MemoriesStoryPelorinPositionType.PositionRandomPair,
                TargetItemId = targetItemId,
            },
        };

        Coordinate[] OutfitsOf(long player) => [call.Get<Outfits>(player).First.Clone(), call.Get<Outfits>(player).Second.Clone()];
    }

    /// <summary>A friend if there is one, else one of the first neighbours; 0 if nobody may be shown.</summary>
    long FindCompanion()
    {
        var friends = Friendships.All(call).Select(friendship => long.Parse(friendship.Id)).Where(MayShow).ToList();
        var guests = friends.Count > 0 ? friends : [.. Neighbours.All(call).Select(one => one.Owner).Where(MayShow).Take(CompanionsAsked)];
        return guests.Count > 0 ? random.Pick(guests) : 0;

        bool MayShow(long other) => PhotoSettings.MayShow(call, other);
    }
}
