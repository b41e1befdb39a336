namespace Varnel.Ostrel.Events;

public sealed class CampEventQuestListLayout : LayoutGroupScrollRect
{
    [FromTemplate] CampEventQuestListLayoutItem rowTemplate = null!;

    /// <param name="focusRow">Comes to the top, as far as the list's end allows.</param>
    public void Setup(IReadOnlyList<CampChallengeQuestItemInfo> steps, int focusRow, Action<ItemAmount> onSelect)
    {
        Initialize(steps.Count, rowTemplate, row => row.Initialize(steps, onSelect), clear: true);
        if (focusRow > 0) ScrollTo(focusRow);
    }
}
