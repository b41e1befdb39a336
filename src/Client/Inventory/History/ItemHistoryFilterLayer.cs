/*
 * Builds one toggle per filter of a tab and, on a click of the apply button, reports the chosen
 * filter and whether to remember it. Setup must run once for an opened sheet, since a second run
 * would add the same toggles again. Nothing is stored or loaded here; that is left to whoever
 * subscribes to Applied.
 */
namespace Varnel.Ostrel.Inventory;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>Chooses the source or the purpose that the history of items is narrowed to.</summary>
[Screen(SubLayerType.ItemHistoryFilterLayer, LayerType.Middle, LayerStyle.Sheet, Overlap = true)]
public sealed class ItemHistoryFilterLayer : ItemSheetLayer
{
    [FromTemplate] Q7Toggle filterItemTemplate = null!;
    [FromTemplate] Q7Toggle saveFilterToggle = null!;
    [FromTemplate] Q7Button resetBtn = null!;
    [FromTemplate] Q7Button applyBtn = null!;

    readonly List<(Q7Toggle Toggle, ItemHistoryFilterType Filter)> choices = [];

    public Observable<(ItemHistoryFilterType Filter, bool Remember)> Applied =>
        applyBtn.Clicked.Select(_ => (choices.Find(choice => choice.Toggle.On).Filter, saveFilterToggle.On));

    public void Setup(ItemHistorySearchType searchType, ItemHistoryFilterType defaultType, bool isSettingSaved)
    {
        foreach (var (filter, name) in ItemHistoryFilterType.ChoicesOf(searchType))
        {
            var toggle = filterItemTemplate.Spawn(filterItemTemplate.Node.Parent);
            toggle.Node.Find("label")!.Get<Label>()!.Text = name;
            toggle.Group = Node.Get<ToggleGroup>();
            toggle.SetIsOnWithoutNotify(filter == defaultType);
            choices.Add((toggle, filter));
        }
        saveFilterToggle.SetIsOnWithoutNotify(isSettingSaved);
        FitHeight();

        resetBtn.Clicked.Subscribe(_ =>
        {
            saveFilterToggle.On = false;
            // Relies on ChoicesOf listing the filter that passes everything first. A reset only
            // moves the toggles, and nothing is reported until apply is clicked.
            choices[0].Toggle.On = true;
        }).AddTo(this);
    }
}
