namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public interface ITreeMasterHolder
{
    /// <summary>Every tree by its number in the fruit book.</summary>
    IReadOnlyCollection<TreeMasterItem> Settings { get; }

    TreeMasterItem? GetOrDefault(string treeId);
    TreeMasterItem? GetFromFruitId(string fruitId);
    TreeMasterItem? GetFromBadgeId(string badgeId);

    /// <summary>How many fruit make a badge; more than anyone can have when none do.</summary>
    int NeededToMakeBadge(string fruitId);
}
