namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto;

/// <summary>The rows of the exchanges.</summary>
public sealed class PresentExchangeListLayout : LayoutGroupScrollRect
{
    [FromTemplate] PresentExchangeListLayoutItem rowTemplate = null!;

    public IReadOnlyList<ExchangeSummary> Source { get; private set; } = [];

    /// <summary>Reports the exchange's id.</summary>
    public Signal<string> Opened { get; } = new();
    public Signal<string> ProfileTapped { get; } = new();

    public void UpdateSource(IReadOnlyList<ExchangeSummary> exchanges)
    {
        Source = exchanges;
        LayoutGroup.ForceUpdate(exchanges.Count);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize(0, rowTemplate, row => row.Initialize(this));
    }

    /// <summary>Even a short list can be pulled down to reload it.</summary>
    protected override void OnChangeEffectiveScroll(bool effective) { }
}
