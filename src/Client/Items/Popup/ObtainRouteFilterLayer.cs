/*
 * Builds a toggle row for each route by copying a template row. On apply it hands the ticked
 * routes to the callback given to Setup, then closes. Setup can run again, since it destroys the
 * earlier copies first.
 */
namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Master;

/// <summary>Lets the player choose among all ways to get items.</summary>
[Screen(SubLayerType.ObtailRouteSelect, LayerType.Middle, LayerStyle.Sheet)]
public sealed class ObtainRouteFilterLayer : ItemSheetLayer
{
    [FromTemplate] Q7Button applyButton = null!;

    /// <summary>A row, with a label "label".</summary>
    [FromTemplate] Q7Toggle row = null!;

    /// <summary>Shown while there is nothing to choose.</summary>
    [FromTemplate] Node empty = null!;

    readonly List<(ItemObtainKey Route, Q7Toggle Toggle)> rows = [];
    Action<IEnumerable<ItemObtainKey>>? onApply;

    public void Setup(IEnumerable<ItemObtainKey> routes, IEnumerable<ItemObtainKey> selected, Action<IEnumerable<ItemObtainKey>> onApply)
    {
        this.onApply = onApply;
        row.Node.Active = false;
        foreach (var (_, toggle) in rows) toggle.Node.Destroy();
        rows.Clear();
        foreach (var route in routes)
        {
            var toggle = row.Spawn(row.Node.Parent);
            toggle.Node.Find("label")!.Get<Label>()!.Text = route.Name;
            // Rows are ticked by comparing keys. A selected route that isn't among those offered
            // gets no row and so is missing from the result.
            toggle.SetIsOnWithoutNotify(selected.Contains(route));
            rows.Add((route, toggle));
        }
        empty.Active = rows.Count == 0;
        FitHeight();
    }

    protected override Task OnOpen()
    {
        applyButton.Clicked.Subscribe(_ => Apply()).AddTo(this);
        return base.OnOpen();
    }

    void Apply()
    {
        // The array fixes the choice, in row order, before the layer closes; a later Setup that
        // clears the rows can't change it.
        onApply?.Invoke(rows.Where(row => row.Toggle.On).Select(row => row.Route).ToArray());
        Close();
    }
}
