/*
 * Checks the event in which a player spends fragments to open a memory, a gacha theme that is
 * theirs to draw from until it ends. The tests follow one cycle: collect fragments, open, draw,
 * close or let it run out, then wait for the cool time. Time is moved by setting the world's
 * clock, and ReturnAsync then signs the player in again and hands back a client for the new
 * connection. OpenCount, fragments and stamps are read from the event's detail.
 */
namespace Varnel.Ostrel.Server.Tests.Shops;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using static ShopWorld;
using EventClient = Varnel.Ostrel.Proto.ReproductGachaEvent.ReproductGachaEvent.ReproductGachaEventClient;

public sealed class MemoryEventTests
{
    const string Fragment = "1120-1-001-TK";

    [Fact]
    public async Task Only_the_open_memory_can_be_drawn_and_the_next_waits_for_the_cool_time()
    {
        await using var world = await StartAsync();
        var player = await RichAsync(world);
        var book = new EventClient(player.Connection);
        // Without fragments nothing can be opened, so this has to be tried before the gift.
        await Assert.ThrowsAsync<RpcException>(OpenAsync);
        Give(world, player, Fragment, 100);

        var memory = (await book.OpenGachaAsync(new Empty())).OpenThemeInfo;
        await DrawAsync(memory.ThemeId);
        // Whichever of 201 and 202 was opened, the other one is asked for and must be refused.
        await Assert.ThrowsAsync<RpcException>(() => DrawAsync(memory.ThemeId == 201 ? 202 : 201));
        await Assert.ThrowsAsync<RpcException>(OpenAsync);

        // The clock stands exactly on EndTime, at which the memory is already over.
        world.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(memory.EndTime);
        var ended = await book.DetailAsync(new Empty());
        Assert.Null(ended.OpenThemeInfo);
        await Assert.ThrowsAsync<RpcException>(() => DrawAsync(memory.ThemeId));
        // Enough fragments are left for another opening, as the end of the test shows, so only the
        // cool time stands in the way.
        await Assert.ThrowsAsync<RpcException>(OpenAsync);

        book = await ReturnAsync(world, player, ended.CoolTime);
        await OpenAsync();
        // Exactly one opening's worth of fragments is gone, so the refused attempts cost nothing.
        Assert.Equal(ended.EventItemCount - ended.NeedOpenItemCount, (await book.DetailAsync(new Empty())).EventItemCount);

        async Task OpenAsync() => await book.OpenGachaAsync(new Empty());

        async Task DrawAsync(int themeId) => await new Gacha.GachaClient(player.Connection).TurnVoziAsync(
            new TurnVoziRequest { ThemeId = themeId, GachaId = themeId * 10, TurnType = TurnType.Single, Price = 50 });
    }

    [Fact]
    public async Task The_hub_marks_the_shop_while_a_memory_is_open_or_can_be_opened()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        var book = new EventClient(player.Connection);
        Assert.False(await IsMarkedAsync());

        Give(world, player, Fragment, 100);
        // Having enough fragments already sets the mark. It stays while the memory is open and
        // goes once it is closed, because the next one must wait.
        Assert.True(await IsMarkedAsync());

        await book.OpenGachaAsync(new Empty());
        Assert.True(await IsMarkedAsync());

        await book.CloseGachaAsync(new Empty());
        Assert.False(await IsMarkedAsync());

        async Task<bool> IsMarkedAsync() => (await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty()))
            .Notice.NoticeList.Any(notice => notice.Key == "reproduct_gacha_event");
    }

    [Fact]
    public async Task Each_reward_of_the_card_comes_once_and_the_next_run_has_a_new_card()
    {
        await using var world = await StartAsync();
        var player = await world.JoinAsync();
        var book = new EventClient(player.Connection);
        Give(world, player, Fragment, 1000);
        var detail = await book.DetailAsync(new Empty());
        var rewards = new List<Reward>();

        // Goes on until at least twelve openings are made and the card is full, whichever comes
        // later.
        while (detail.OpenCount < 12 || detail.StampCard.StampInfoList.Any(stamp => !stamp.IsStamped))
        {
            // An opening that earns no reward may come without StampRewardInfo and then adds
            // nothing.
            rewards.AddRange((await book.OpenGachaAsync(new Empty())).StampRewardInfo?.RewardList ?? []);
            detail = await book.CloseGachaAsync(new Empty());
            book = await ReturnAsync(world, player, detail.CoolTime);
        }

        // Order and number both count here: a reward given twice, left out or given too early
        // makes the lists differ.
        Assert.Equal(detail.StampCard.RewardInfoList.SelectMany(step => step.RewardList), rewards);
        book = await ReturnAsync(world, player, world.Time.Now.AddDays(20).ToUnixTimeMilliseconds());
        Assert.DoesNotContain((await book.DetailAsync(new Empty())).StampCard.StampInfoList, stamp => stamp.IsStamped);
    }

    /// <summary>Signs in again at a later time.</summary>
    static async Task<EventClient> ReturnAsync(TestWorld world, TestPlayer player, long time)
    {
        world.Time.Now = DateTimeOffset.FromUnixTimeMilliseconds(time);
        // Callers must go on with the returned client, since it uses the connection of the new
        // sign-in.
        return new((await world.SignInAsync(player.SignIn.Uid)).Connection);
    }
}
