/*
 * Lets a player spend fragments to open a theme picked at random from the stamp card, which
 * GachaTurn then accepts through Reopens until the memory ends. Open takes the price, picks the
 * theme, sets its end and stamps the card; Close ends it early. The state is a MemoryProgress
 * document for each player and event run. The properties work from it at each use, so their values
 * change once Open has written to it.
 */
namespace Varnel.Ostrel.Server.Shops;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Proto.ReproductGachaEvent;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;
using EventDetail = Varnel.Ostrel.Proto.ReproductGachaEvent.DetailInfo;

/// <summary>The running memory event, as the acting player has it: fragments open a past gacha for a while, and earn its stamp.</summary>
public sealed class MemoryBook(Call call, MemoryEvent memory, Period period)
{
    string Key => $"{period.Start}";
    MemoryProgress Progress => call.Get<MemoryProgress>(call.Me, Key);
    Source Source => new(memory.Title);
    int Fragments => call.StockOf(memory.FragmentItemId);
    /// <summary>
    /// With first prices of 5 and 10 and a price of 20, openings cost 5, 10, 20, 20.
    /// </summary>
    int Price => Progress.OpenCount < memory.FirstPrices.Count ? memory.FirstPrices[Progress.OpenCount] : memory.Price;
    bool IsOpen => call.Now < Progress.End;
    /// <summary>
    /// The first opening needs no wait. Later ones wait from the end of the last memory, so closing
    /// it early also brings the next one forward.
    /// </summary>
    long CoolTime => Progress.OpenCount == 0 ? 0 : Progress.End + memory.CoolMinutes * Time.Minute;
    /// <summary>
    /// Null takes the badge away: no memory is open, and the player still has to wait or lacks
    /// fragments.
    /// </summary>
    long? BadgeEnd => IsOpen ? Progress.End : call.Now >= CoolTime && Fragments >= Price ? period.End : null;

    /// <summary>Null between the event's runs.</summary>
    public static MemoryBook? Current(Call call) =>
        call.Calendar.Running<MemoryEvent>().Select(run => new MemoryBook(call, run.Entry, run.Period)).FirstOrDefault();

    public static MemoryBook Find(Call call) => Current(call) ?? throw new Refusal("イベントは終了しました。");

    /// <summary>
    /// The theme's id stays in the progress after the memory ends, so the id alone isn't enough.
    /// </summary>
    public bool Reopens(int themeId) => IsOpen && Progress.ThemeId == themeId;

    /// <summary>Marks the shop in the hub while a memory is open, or one can be opened.</summary>
    public static void UpdateBadge(Call call)
    {
        if (Current(call)?.BadgeEnd is { } end) call.Notify(call.Me, NoticeKey.ReproductGachaEvent, until: end);
        else call.Withdraw(call.Me, NoticeKey.ReproductGachaEvent);
    }

    /// <summary>Adds the fragments of a watering to its reply. Neighbours open no memories.</summary>
    public void DropFragments(TreeActionReply reply)
    {
        if (Neighbours.IsOne(call, call.Me)) return;

        // BeforeQty has to be read before Give adds the new fragments.
        reply.HiddenRewardOptionInfoList.Add(new HiddenRewardOptionInfo { ItemId = memory.FragmentItemId, BeforeQty = Fragments });
        reply.HiddenRewardList.Add(
            call.Give(call.Me, [new Reward { ItemId = memory.FragmentItemId, Qty = memory.FragmentsPerWatering }], Source.Watering));
        UpdateBadge(call);
    }

    public EventDetail Describe()
    {
        // The stamps are marked for this player, so that is done on a copy and not on the
        // content's card.
        var card = memory.StampCard.Clone();
        foreach (var stamp in card.StampInfoList) stamp.IsStamped = Progress.Stamps.Contains(stamp.ThemeId);
        return new()
        {
            Title = memory.Title,
            HowToPlayUrl = memory.HowToPlayUrl,
            EventItemCount = Fragments,
            NeedOpenItemCount = Price,
            NeedOpenItemCountOrigin = memory.Price,
            OpenCount = Progress.OpenCount,
            OpenThemeInfo = IsOpen ? OpenMemory() : null,
            CoolTime = CoolTime,
            StampCard = card,
            ThemeList = { card.StampInfoList.Select(stamp => ThemeOf(stamp.ThemeId)) },
        };
    }

    public OpenGachaReply Open()
    {
        if (IsOpen) throw new Refusal("すでにメモリーが開いています。");
        if (call.Now < CoolTime) throw new Refusal("まだ次のメモリーは開けられません。");
        if (Fragments < Price) throw new Refusal("鍵のカケラが足りません。");

        // Price depends on OpenCount, so the fragments are taken before the count goes up.
        call.Take(call.Me, memory.FragmentItemId, Price, Source);
        var progress = call.Edit<MemoryProgress>(call.Me, Key);
        var stamps = memory.StampCard.StampInfoList;
        // With a NewWeight of 3, two stamped themes and one new, the new one has 3 chances in 5.
        var found = call.Random.Pick(stamps, stamp => progress.Stamps.Contains(stamp.ThemeId) ? 1 : memory.NewWeight);
        progress.OpenCount++;
        progress.ThemeId = found.ThemeId;
        progress.End = Math.Min(period.End, call.Now + memory.OpenMinutes * Time.Minute);

        var reply = new OpenGachaReply { OpenThemeInfo = OpenMemory() };
        reply.OpenRewardList.AddRange(call.Give(call.Me, memory.OpenRewards, Source));
        // Add gives false for a theme already stamped, so its memory opens without a stamp reward.
        // A new stamp raises the count by one, so comparing for the exact count below skips no
        // reward.
        if (!progress.Stamps.Add(found.ThemeId)) return reply;

        var count = progress.Stamps.Count;
        var earned = memory.StampCard.RewardInfoList.Where(reward => reward.StampCount == count).SelectMany(reward => reward.RewardList);
        reply.StampRewardInfo = new() { StampCount = count, RewardList = { call.Give(call.Me, earned, Source) } };
        return reply;
    }

    /// <summary>A memory that has just ended by itself stays as it is.</summary>
    public void Close()
    {
        // An end of now closes the memory at once, since IsOpen needs a later one. Moving an end
        // already past would start the wait again.
        if (IsOpen) call.Edit<MemoryProgress>(call.Me, Key).End = call.Now;
    }

    ReproductThemeInfo OpenMemory() => new() { ThemeId = Progress.ThemeId, ThemeInfo = ThemeOf(Progress.ThemeId), EndTime = Progress.End };

    ThemeInfo ThemeOf(int themeId)
    {
        var (theme, lastRun) = GachaThemes.Find(call, themeId);
        return ThemeLists.Info(call, theme, lastRun);
    }
}
