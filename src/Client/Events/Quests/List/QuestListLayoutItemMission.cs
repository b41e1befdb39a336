/*
 * Fills a mission's row from its QuestData whenever Show runs: rewards, medal, description place,
 * level and frame. Show assigns each of these on every call, so a row that is reused for another
 * quest takes nothing over from the last one.
 */
namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;

/// <summary>The present step of a chain of missions, with its medal.</summary>
public sealed class QuestListLayoutItemMission : QuestListLayoutItem
{
    const float OneLineHeight = 60;

    static readonly Vector2 kDescPosition1Line = new(-104, 107), kDescPosition2Line = new(-104, 66);

    [FromTemplate] QuestToastLayer.MedalInfo[] medals = [];
    [FromTemplate] Label level = null!;
    [FromTemplate] Node[] rewardObjects = [];
    [FromTemplate] Node normalFrame = null!;
    [FromTemplate] Node richFrame = null!;

    protected override bool StampsItself => false;

    protected override bool Show(QuestData quest)
    {
        foreach (var reward in rewardObjects) reward.Active = quest.Progress.Status != QuestStatus.Rewarded;
        foreach (var medal in medals) medal.Picture.Active = medal.Type == quest.Master.MedalType;
        // A title that wants more than 60 in height counts as two lines; the description then sits
        // at Y 66 instead of 107.
        Desc.Box.Shift = Title.WantedHeight > OneLineHeight ? kDescPosition2Line : kDescPosition1Line;
        level.Text = $"{quest.Master.Level}";
        richFrame.Active = quest.IsQ7Master;
        normalFrame.Active = !quest.IsQ7Master;
        return true;
    }
}
