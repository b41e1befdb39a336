/*
 * Checks the rules behind the login bonus boards without starting a game: the state of a monthly
 * board, the places of its cells, the reading of a layer's configuration and the ranking of the
 * master. Each test builds its own input, so none depends on another.
 */
namespace Client.Tests.Events;

using Engine;
using Google.Protobuf.WellKnownTypes;
using Varnel.Ostrel.Events;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto.Loginbonus;

public sealed class LoginBoardTests
{
    /// <summary>
    /// With a complete count of 3, day 3 completes the board and cell 4 holds the extra reward.
    /// With 0 all 5 cells count, so day 5 completes it and there is no extra.
    /// </summary>
    [Theory]
    [InlineData("M", 3, 2, MontlyRewardStatus.InProgress, "item4")]
    [InlineData("M", 3, 3, MontlyRewardStatus.Complete, "item4")]
    [InlineData("M", 3, 4, MontlyRewardStatus.ExtraReward, "item4")]
    [InlineData("M", 0, 4, MontlyRewardStatus.InProgress, null)]
    [InlineData("M", 0, 5, MontlyRewardStatus.Complete, null)]
    [InlineData("B", 3, 3, MontlyRewardStatus.None, null)]
    public void Only_a_monthly_board_is_completed(string type, int complete, int today, MontlyRewardStatus status, string? extra)
    {
        var cells = Enumerable.Range(1, 5)
            .Select(day => new CellInfo { CellNo = day, CelItems = { new CellItem { CellItemId = $"item{day}" } } });
        var board = new LogboInfoV2 { ScheduleType = type, CellCount = 5, CompleteCellCount = complete, CurrentCellNo = today };
        board.CellInfos.Add(cells);

        Assert.Equal(status, board.MonthlyStatus());
        Assert.Equal(extra, board.ExtraRewardId());
    }

    /// <summary>
    /// A row holds up to 4 cells, 1.8 apart, and rows are 2.6 apart. Ten cells make rows of 4, 4
    /// and 2, so index 9 is the right one of two, at x 0.9 in the lowest row, at y -2.6.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(3, 4, 2.7, 0)]
    [InlineData(0, 7, -2.7, 1.3)]
    [InlineData(4, 7, -1.8, -1.3)]
    [InlineData(9, 10, 0.9, -2.6)]
    public void Each_row_of_cells_is_centred_by_its_own_count(int index, int total, double x, double y)
    {
        var position = LoginBonusLimitedAsset.GetCellPosition(index, total);

        Assert.Equal(x, position.X, precision: 4);
        Assert.Equal(y, position.Y, precision: 4);
    }

    /// <summary>
    /// A colour with three parts counts as lacking, unknown keys are ignored, and broken or empty
    /// text gives the defaults instead of an exception.
    /// </summary>
    [Theory]
    [InlineData("""{"attention_text": "tap", "attention_color": [255, 0, 0, 255], "other": 1}""", "tap", false)]
    [InlineData("""{"attention_color": [255, 0, 0]}""", "", true)]
    [InlineData("{broken", "", true)]
    [InlineData("", "", true)]
    public void What_a_configuration_lacks_is_empty_and_white(string json, string text, bool isWhite)
    {
        var config = LoginBonusLayerConfig.Parse(json);

        Assert.Equal(text, config.attention_text);
        Assert.Equal(isWhite ? Color.White : new(1, 0, 0, 1), config.AttentionColor);
    }

    [Fact]
    public void The_master_ranks_boards_by_schedule_and_keeps_both_ends_of_a_period()
    {
        var repository = new LoginBonusMasterRepository();
        // Each board runs from its index to the next number: W from 1 to 2, M from 2 to 3. Time 2
        // is therefore the end of W and the start of M, and both must be found, in rank order. The
        // unknown type "?" ranks last.
        var boards = "?WMPB".Select((letter, i) => new MasterLogboInfo { ScheduleType = $"{letter}", StartDate = i, EndDate = i + 1 });
        var packed = Any.Pack(new MasterLogboInfoReply { MstLogbo = { boards } });
        IMaster master = repository;

        Assert.True(master.Is(packed));
        master.From(packed, currentTime: 0);
        Assert.Equal("BPMW?", string.Concat(repository.Masters.Select(board => board.ScheduleType)));
        Assert.Equal("MW", string.Concat(repository.GetInPeriod(2).Select(board => board.ScheduleType)));
    }
}
