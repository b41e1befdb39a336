/*
 * Follows login bonus boards from the server's daily stamps to what the client still has to show.
 * A test moves the clock, fetches through Due and calls ClearRewards once a board counts as shown;
 * a board that isn't cleared remains due. The model saves such boards in the preferences, which is
 * what the restart test builds on.
 */
namespace Client.Tests.User;

using Client.Tests.Items;
using Varnel.Ostrel;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>
/// Two boards are enough to tell the cases apart: "welcome" is full after 2 stamps, while "month"
/// has 28 cells and outlasts the tests.
/// </summary>
public sealed class LoginBonusTests() : PlayerTests(Board("welcome", "B", 2), Board("month", "M", 28))
{
    /// <summary>
    /// Cell n brings n hats, so the count in a record tells which cell it came from.
    /// </summary>
    static MasterLogboInfo Board(string id, string type, int cells) => new()
    {
        MstLogboId = id,
        ScheduleType = type,
        CellCount = cells,
        CellInfos =
        {
            Enumerable.Range(1, cells).Select(
                cell => new CellInfo { CellNo = cell, CelItems = { new CellItem { CellItemId = ItemTable.Hat, CellItemCount = cell } } }),
        },
    };

    /// <summary>
    /// Fetches first, then lists the boards that still have items to show, such as "True: welcome 2
    /// month 1". Boards without items are left out, so "False: " means that nothing is due.
    /// </summary>
    string Due(IUserLoginBonusModel bonus) => $"{Online.Await(bonus.FetchAsync())}: "
        + string.Join(' ', bonus.LoginBonuses.Values.Where(board => board.CellItemId.Count > 0)
            .Select(board => $"{board.MstLogboId} {board.CurrentCellNo}"));

    [Fact]
    public void Each_days_stamps_are_shown_once()
    {
        var bonus = User.LoginBonus;
        Assert.Equal("True: welcome 1", Due(bonus));
        bonus.ClearRewards("welcome");
        Assert.Equal("False: ", Due(bonus));
        Online.PassTime(TimeSpan.FromMinutes(59));
        Assert.Equal("False: ", Due(bonus));
        // Three fetches made two calls, so one of them was answered without asking the server.
        Assert.Equal("LogboInfoV2 LogboInfoV2", Online.Calls);

        Online.PassTime(TimeSpan.FromDays(1));
        // "month" gives its first stamp only on the second day, together with the last one of
        // "welcome".
        Assert.Equal("True: welcome 2 month 1", Due(bonus));
        bonus.ClearRewards("welcome");
        Assert.Equal("True: month 1", Due(bonus));
        bonus.ClearRewards("month");
        Online.PassTime(TimeSpan.FromDays(1));
        Assert.Equal("True: month 2", Due(bonus));
        bonus.ClearRewards("month");

        // Whoever plays past midnight needn't wait for the hour.
        Online.PassTime(TimeUtility.CurrentDay.AddDays(2).AddMinutes(-11) - TimeUtility.CurrentUtc.ToLocal());
        Assert.Equal("True: month 3", Due(bonus));
        bonus.ClearRewards("month");
        Assert.Equal("False: ", Due(bonus));
        Online.PassTime(TimeSpan.FromMinutes(20));
        Assert.Equal("True: month 4", Due(bonus));
    }

    [Fact]
    public void The_history_holds_this_month_and_the_last_with_the_newest_first()
    {
        var bonus = User.LoginBonus;
        var months = new List<int>();
        for (var i = 0; i < 3; i++)
        {
            var now = TimeUtility.CurrentUtc;
            // Going to the 15th of the next month gives one visit in each of three months, and a
            // day that all months have.
            Online.PassTime(new DateTime(now.Year, now.Month, 15).AddMonths(1) - now);
            months.Insert(0, TimeUtility.CurrentUtc.Month);
            Due(bonus);
            bonus.ClearRewards("welcome");
            bonus.ClearRewards("month");
        }

        var history = Online.Await(bonus.LoadHistoryAsync());

        Assert.Equal(months[..2], history.Select(month => month.Month));
        // By the third visit "welcome" is full and "month" has begun again at cell 1, which leaves
        // one record. The second visit gave cell 2 of "welcome" and cell 1 of "month".
        Assert.Equal([1], history[0].RecordList.Select(record => record.Count));
        Assert.Equal([1, 2], history[1].RecordList.Select(record => record.Count).Order());
    }

    [Fact]
    public void A_board_that_wasnt_shown_comes_after_a_restart_but_not_its_rewards_again()
    {
        Due(User.LoginBonus);
        User.LoginBonus.ClearRewards("welcome");
        Online.PassTime(TimeSpan.FromDays(1));
        Assert.Equal("True: welcome 2 month 1", Due(User.LoginBonus));
        Assert.False(User.LoginBonus.IsRestored("month"));
        User.LoginBonus.ClearRewards("welcome");

        // A second model over the same preferences stands for the restarted program. It must get
        // "month" from the save, as IsRestored tells, so that the rewards aren't handed out twice.
        var restarted = new UserLoginBonusModel(Online.Network, Online.Master.Item, Online.Prefs);
        Assert.Equal("True: month 1", Due(restarted));
        Assert.True(restarted.IsRestored("month"));
        restarted.ClearRewards("month");
        // With the last board shown, the save is removed altogether.
        Assert.False(Online.Prefs.HasKey(LocalSaveKey.LoginBonusSaveData));
    }
}
