namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public interface ITipsMasterHolder
{
    IReadOnlyCollection<TipsMasterItem> Settings { get; }

    /// <summary>Draws a loading tip other than the last.</summary>
    TipsMasterItem? ChoiceTips(int lastTipsId);
}
