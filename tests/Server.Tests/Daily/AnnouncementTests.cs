/*
 * Follows one sale announcement over two of its runs, in a single world whose clock is moved by
 * hand. The later run must be listed under another id, and asking for the earlier id must be
 * refused.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto.Announcement;

public sealed class AnnouncementTests
{
    [Fact]
    public async Task An_announcement_that_runs_again_has_a_new_id_and_the_old_one_is_refused()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        world.Time.Now = new(2027, 1, 31, 3, 0, 0, TimeSpan.Zero);
        var news = new Announcement.AnnouncementClient((await world.JoinAsync()).Connection);
        var sale = (await news.ListAsync(new())).AnnouncementList.First(headline => headline.SaleTerm != null);

        world.Time.Now += TimeSpan.FromDays(28);
        news = new((await world.JoinAsync()).Connection);
        // The title is what both runs share. Single also demands that the earlier run is no longer
        // listed beside the new one.
        var again = (await news.ListAsync(new())).AnnouncementList.Single(headline => headline.Title == sale.Title);

        Assert.NotEqual(sale.AnnouncementId, again.AnnouncementId);
        // The detail gives an end that lies one unit before the headline's EndTime.
        Assert.Equal(again.SaleTerm.EndTime - 1, (await news.DetailAsync(new() { AnnouncementId = again.AnnouncementId })).EndDate);
        var refusal =
            await Assert.ThrowsAsync<RpcException>(() => news.DetailAsync(new() { AnnouncementId = sale.AnnouncementId }).ResponseAsync);
        Assert.Equal(StatusCode.FailedPrecondition, refusal.StatusCode);
    }
}
