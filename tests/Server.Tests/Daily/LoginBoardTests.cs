/*
 * Plays one account through successive days and compares its login boards, written as "board
 * cell", with what each date should show. Local functions move the clock, sign in anew and read
 * the boards.
 */
namespace Varnel.Ostrel.Server.Tests.Daily;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Loginbonus;

public sealed class LoginBoardTests
{
    [Fact]
    public async Task A_week_has_its_board_once_the_beginners_is_full_and_a_feast_has_its_own_each_year()
    {
        await using var world = await TestWorld.StartAsync();
        world.Time.Now = new DateTimeOffset(2027, 3, 21, 12, 0, 0, TimeSpan.FromHours(9));
        var uid = (await new Account.AccountClient(world.Connect()).NoAuthSignUpAsync(new SignUpRequest())).Uid;

        Assert.Equal("beginner 1", await StampsAsync());
        // A second visit on the same day moves no cell.
        Assert.Equal("beginner 1", await StampsAsync());
        // Eight days pass here, so the next step lands on 30 March, the tenth day.
        for (var day = 2; day < 10; day++) await NextDayAsync();
        Assert.Equal("beginner 10, garden 9", await NextDayAsync());
        Assert.Equal("beginner 10, garden 9", await StampsAsync());
        Assert.Equal("garden 10, week 1", await NextDayAsync());
        // On 1 April the garden starts over with the month.
        Assert.Equal("blossom-viewing 1, garden 1, week 2", await NextDayAsync());
        for (var day = 2; day < 5; day++) await NextDayAsync();
        // 5 April 2027 is a Monday, so the week starts over although its last cell was only 5.
        Assert.Equal("blossom-viewing 5, garden 5, week 1", await NextDayAsync());
        Assert.Equal("garden 6, week 2", await NextDayAsync());

        world.Time.Now = world.Time.Now.AddYears(1);
        // It is 6 April again, yet the cells are at 1: they count visits, not dates.
        Assert.Equal("blossom-viewing 1, garden 1, week 1", await StampsAsync());

        Task<string> NextDayAsync()
        {
            world.Time.Now = world.Time.Now.AddDays(1);
            return StampsAsync();
        }

        async Task<string> StampsAsync()
        {
            var client = new Loginbonus.LoginbonusClient((await world.SignInAsync(uid)).Connection);
            var boards = (await client.LogboInfoV2Async(new Empty())).Infos;
            return string.Join(", ", boards.Select(board => $"{board.MstLogboId} {board.CurrentCellNo}"));
        }
    }
}
