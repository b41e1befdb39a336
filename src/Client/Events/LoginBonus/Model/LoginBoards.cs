/*
 * Works out a board's standing from its cell counts, for LoginBonusScene to choose between stamp,
 * gift box and completion screen.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>What follows from a board's numbers.</summary>
public static class LoginBoards
{
    public static CellInfo? Cell(this LogboInfoV2 board, int number) => board.CellInfos.FirstOrDefault(cell => cell.CellNo == number);

    public static MontlyRewardStatus MonthlyStatus(this LogboInfoV2 board)
    {
        if (board.ScheduleType != LoginBonusDef.ScheduleTypeMonthly) return MontlyRewardStatus.None;

        // A CompleteCellCount of 0 means that the whole board must be filled. With 20 of 28 cells,
        // day 19 is InProgress, 20 Complete and 21 ExtraReward; with 0, day 28 is Complete and no
        // extra days follow.
        var last = board.CompleteCellCount == 0 ? board.CellInfos.Count : board.CompleteCellCount;
        if (board.CurrentCellNo == last) return MontlyRewardStatus.Complete;
        return board.CompleteCellCount != 0 && board.CurrentCellNo > last ? MontlyRewardStatus.ExtraReward : MontlyRewardStatus.InProgress;
    }

    /// <summary>What the days after a monthly board's completion bring, if there are any.</summary>
    public static string? ExtraRewardId(this LogboInfoV2 board) =>
        board.ScheduleType == LoginBonusDef.ScheduleTypeMonthly && board.CompleteCellCount != 0 && board.CompleteCellCount < board.CellCount
            ? board.Cell(board.CompleteCellCount + 1)?.CelItems.FirstOrDefault()?.CellItemId
            : null;
}
