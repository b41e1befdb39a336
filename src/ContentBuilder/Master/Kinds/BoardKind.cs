/*
 * Sets a board's id and cell count from its file, then reports missing cell numbers. Faults counts
 * up to the CellCount that Complete has set.
 */
using Varnel.Ostrel.Proto.Loginbonus;

namespace ContentBuilder.Master.Kinds;

/// <summary>The boards that are stamped each day. Their cells are numbered from 1, without gaps.</summary>
sealed class BoardKind() : ContentKind<MasterLogboInfo>("boards/*/board.json")
{
    protected override void Complete(MessageFile<MasterLogboInfo> file, Sources sources)
    {
        file.Message.MstLogboId = file.Name;
        file.Message.CellCount = file.Message.CellInfos.Count;
    }

    /// <summary>
    /// Duplicates show up as gaps: cells 1, 2, 2 make a count of 3, and cell 3 is missing.
    /// </summary>
    protected override IEnumerable<ContentException> Faults(MessageFile<MasterLogboInfo> file, Sources sources) =>
        Enumerable.Range(1, file.Message.CellCount).Except(file.Message.CellInfos.Select(cell => cell.CellNo))
            .Select(number => file.Fault("cell_infos", $"there is no cell {number}"));
}
