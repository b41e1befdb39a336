/*
 * Fills the acting player's StoryBook and decides which of its stories still count. No timer takes
 * the daily photos here: CatchUp makes up for the hours that have passed since TakenUntil. Deeds
 * come in through OfCare, OfWatering and OfHarvest and meet in OfDeed, which catches up first and
 * then takes a photo if the companion's settings, the earlier stories and the limit allow it. The
 * photos themselves are left to StoryWriter.
 */
namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.Tutorial;
using Varnel.Ostrel.Server.World;

/// <summary>Takes the acting player's photos: some each day, and one of each kind of deed.</summary>
public static class Stories
{
    static readonly (ItemType Slot, MemoriesPauseType Pose)[] cares =
        [(ItemType.Toilet, MemoriesPauseType.CareToilet), (ItemType.Bath, MemoriesPauseType.CareBath),
            (ItemType.Bed, MemoriesPauseType.CareSleep)];

    /// <summary>Those that can still be seen, oldest first.</summary>
    public static IEnumerable<StoryBook.Story> Current(Call call) => call.Get<StoryBook>(call.Me).List
        .Where(story => !story.IsRemoved && IsFresh(call, story))
        .Where(story => story.Companion == 0 || Blocks.Sees(call, story.Companion));

    /// <summary>The first story, which is then the only one. Asking again makes it anew.</summary>
    public static void CreateFirst(Call call)
    {
        var book = call.Edit<StoryBook>(call.Me);
        book.List.Clear();
        // Keeps CatchUp from adding photos of hours before this moment.
        book.TakenUntil = call.Now;
        new StoryWriter(call, call.Now).Write(PoseBook(call).Poses.First(pose => pose.Occasion == PoseOccasion.FirstPhoto));
    }

    /// <summary>Takes the daily photos whose hours have passed.</summary>
    public static void CatchUp(Call call)
    {
        if (!AreTakenOf(call)) return;

        var takenUntil = call.Get<StoryBook>(call.Me).TakenUntil;
        // Goes back no further than a story lasts. With 24 hours, someone who returns after a week
        // gets only the photos of the last day.
        var since = call.Now - call.Rules.Of<PhotoRules>().StoryHours * Time.Hour;
        // A TakenUntil in the future means that the clock was set back; it is ignored then, or no
        // photo would be taken until that time came round again.
        if (takenUntil <= call.Now) since = Math.Max(since, takenUntil);
        // An hour equal to the lower bound is left out, since TakenUntil holds the hour of a photo
        // that was already taken.
        foreach (var time in Hours(call).Where(time => since < time && time <= call.Now))
        {
            call.Edit<StoryBook>(call.Me).TakenUntil = time;
            new StoryWriter(call, time).WriteDaily();
        }
    }

    /// <summary>The hours of the photos from yesterday to tomorrow.</summary>
    public static IEnumerable<long> Hours(Call call) =>
        from day in Enumerable.Range(-1, 3)
        from hour in call.Rules.Of<PhotoRules>().Hours
        select Time.StartOf(call.Today.AddDays(day)) + hour * Time.Hour;

    public static void OfCare(Call call, string itemId)
    {
        var pose = cares.Where(care => Cares.IsIn(call, care.Slot, itemId)).Select(care => care.Pose);
        // An item in none of the three slots gets the general care pose.
        OfDeed(call, pose.FirstOrDefault(MemoriesPauseType.CareFureai), host: call.Me, companion: 0, itemId);
    }

    public static void OfWatering(Call call, long owner) =>
        OfTree(call, owner, MemoriesPauseType.GiveWaterSelf, MemoriesPauseType.GiveWaterOther, MemoriesPauseType.GivenWater);

    public static void OfHarvest(Call call, long owner) =>
        OfTree(call, owner, MemoriesPauseType.HarvestSelf, MemoriesPauseType.HarvestOther, MemoriesPauseType.Harvested);

    /// <summary>
    /// Relies on the content holding at least one pose book; the first one counts.
    /// </summary>
    public static PoseBook PoseBook(Call call) => call.Content.All<PoseBook>()[0];

    static void OfTree(Call call, long owner, MemoriesPauseType atHome, MemoriesPauseType asGuest, MemoriesPauseType asHost)
    {
        if (owner == call.Me)
        {
            OfDeed(call, atHome, owner, companion: 0);
            return;
        }

        // A visit gives two photos, one in each player's book with the other as companion. Each is
        // checked by itself, so either may be missing: a neighbour who owns the tree gets none.
        OfDeed(call, asGuest, owner, companion: owner);
        OfDeed(call.As(owner), asHost, owner, companion: call.Me);
    }

    static void OfDeed(Call call, MemoriesPauseType type, long host, long companion, string targetItemId = "")
    {
        if (!AreTakenOf(call) || (companion != 0 && !PhotoSettings.MayShow(call, companion))) return;

        // Due daily photos are taken first, so that they count towards the limit below and stand
        // before the deed in the list.
        CatchUp(call);
        var poses = PoseBook(call).Poses.Where(pose => pose.Info.PauseType == type).ToList();
        // Looks through the whole list rather than Current, so a removed story still stops a
        // second one of its kind until it expires. The limit below counts only visible stories, so
        // removing one does free a place.
        var isTaken = call.Get<StoryBook>(call.Me).List
            .Exists(story => IsFresh(call, story) && poses.Exists(pose => pose.Info.Id == story.Info.PauseId));
        if (!isTaken && Current(call).Count() < call.Rules.Of<PhotoRules>().MostStories)
            new StoryWriter(call, call.Now).Write(poses[0], host, companion, targetItemId);
    }

    /// <summary>If the clock was set back, there may be photos of days to come.</summary>
    static bool IsFresh(Call call, StoryBook.Story story) => story.Info.CreateDate <= call.Now && call.Now < story.Info.ExpireDate;

    /// <summary>
    /// Neighbours have no stories, and a player has none before the tutorial has released the
    /// feature.
    /// </summary>
    static bool AreTakenOf(Call call) =>
        !Neighbours.IsOne(call, call.Me) && call.Get<TutorialState>(call.Me).Done.Contains(TutorialFlag.ReleaseMemoriesPhoto);
}
