/*
 * Holds the trees ordered by their number and finds them by tree, fruit or badge.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public sealed class TreeMasterRepository : IMasterRepository<TreeMasterList>, ITreeMasterHolder
{
    readonly OrderedDictionary<string, TreeMasterItem> trees = [];

    public IReadOnlyCollection<TreeMasterItem> Settings => trees.Values;

    public void UpdateMaster(TreeMasterList reply, long currentTime)
    {
        Clear();
        // Sorted before insertion because the dictionary keeps that order, for Settings and for
        // the first match in the searches below.
        foreach (var tree in reply.List.OrderBy(tree => tree.Number)) trees[tree.TreeId] = tree;
    }

    public void Clear() => trees.Clear();

    public TreeMasterItem? GetOrDefault(string treeId) => trees.GetValueOrDefault(treeId);

    public TreeMasterItem? GetFromFruitId(string fruitId) => trees.Values.FirstOrDefault(tree => tree.FruitId == fruitId);

    public TreeMasterItem? GetFromBadgeId(string badgeId) => trees.Values.FirstOrDefault(tree => tree.BadgeId == badgeId);

    /// <summary>
    /// An unknown fruit needs the largest int, so that no real count seems enough for a badge.
    /// </summary>
    public int NeededToMakeBadge(string fruitId) => GetFromFruitId(fruitId)?.NeedFruit ?? int.MaxValue;
}
