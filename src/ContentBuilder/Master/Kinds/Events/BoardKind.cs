/*
 * Completes the stamp boards, checks them and publishes where their rewards come from. Complete
 * derives the id, count, template path and cell labels from the file. Faults relies on that count
 * and path. Publish then passes the collected items of all boards to the login bonus route.
 */
using Varnel.Ostrel.Proto.Loginbonus;

namespace ContentBuilder.Master.Kinds;

/// <summary>The boards that are stamped each day. Their cells are numbered from 1; their template is named like their folder.</summary>
sealed class BoardKind() : ContentKind<MasterLogboInfo>("boards/*/board.json", "title")
{
    protected override void Complete(MessageFile<MasterLogboInfo> file, Sources sources)
    {
        var board = file.Message;
        board.MstLogboId = file.Name;
        board.CellCount = board.CellInfos.Count;
        // For a file named "spring" this is "boards/spring", and Faults looks for the template at
        // "boards/spring/spring.xml".
        board.LogboUi = $"boards/{file.Name}";
        foreach (var cell in board.CellInfos)
        {
            cell.CellTag = $"{file.Other("title")} {cell.CellNo}日目";
            // A cell that gives no type becomes an N, so that Faults, which accepts N, R and S,
            // lets it pass.
            if (cell.CellType == "") cell.CellType = "N";
        }
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<MasterLogboInfo> file, Sources sources)
    {
        var board = file.Message;
        // One comparison catches both errors: a type P without a schedule, and a schedule on
        // another type.
        if (file.Tells("schedule") != (board.ScheduleType == "P"))
            yield return file.Fault("schedule_type", "boards of type P have a schedule, and only they");
        // As the count is that of the list, a repeated or too high number leaves a gap: cells 1,
        // 2, 4 lack cell 3.
        foreach (var number in Enumerable.Range(1, board.CellCount).Except(board.CellInfos.Select(cell => cell.CellNo)))
            yield return file.Fault("cell_infos", $"there is no cell {number}");
        foreach (var cell in board.CellInfos.Where(cell => cell.CelItems.Count == 0 || cell.CellType is not ("N" or "R" or "S")))
            yield return file.Fault("cell_infos", $"cell {cell.CellNo} needs an item and the type N, R or S");
        if (!sources.Has($"{board.LogboUi}/{file.Name}.xml")) yield return file.Fault("", $"there is no template '{file.Name}.xml'");
    }

    protected override void Publish(IReadOnlyList<MasterLogboInfo> entries, Sources sources) =>
        sources.AddToRoute("login_bonus", "ログインボーナス",
            entries.SelectMany(board => board.CellInfos).SelectMany(cell => cell.CelItems, (_, item) => item.CellItemId)
                .Where(EventGoods.IsCollected));
}
