/*
 * Loads every "tree.json" into a message whose id is its owner, and checks trees against items.
 * The constructor only collects the files; `Table` hands their messages on as they are, and
 * `Faults` finds what is wrong with them. That check goes from each file to the items it names,
 * then from each tree item back to its file.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master;

/// <summary>Which fruit and badge a tree gives, from the "tree.json" beside each tree.</summary>
sealed class TreeTable
{
    readonly List<MessageFile<TreeMasterItem>> trees = [];

    public TreeTable(string folder, Action<Exception> fault)
    {
        foreach (var file in MasterTables.Files(folder, "tree.json"))
            MasterTables.Try(fault, () =>
            {
                var tree = new MessageFile<TreeMasterItem>(file);
                tree.Message.TreeId = tree.Owner;
                trees.Add(tree);
            });
    }

    /// <summary>
    /// Builds a new list at each call, but around the same message objects, in the order in which
    /// they were read.
    /// </summary>
    public TreeMasterList Table => new() { List = { trees.Select(tree => tree.Message) } };

    public IEnumerable<Exception> Faults(ItemTable items)
    {
        foreach (var file in trees)
        {
            var tree = file.Message;
            if (items.TypeOf(tree.TreeId) != ItemType.Tree) yield return file.Fault("", $"{tree.TreeId} is no tree");
            if (items.TypeOf(tree.FruitId) != ItemType.Fruit) yield return file.Fault("fruit_id", $"'{tree.FruitId}' is no fruit");
            if (items.TypeOf(tree.BadgeId) != ItemType.FruitBadge) yield return file.Fault("badge_id", $"'{tree.BadgeId}' is no badge");
            if (tree.NeedFruit < 1) yield return file.Fault("need_fruit", $"a badge of {tree.TreeId} needs at least one fruit");
            // `Find` gives the first tree with this number, so that one passes and each later one
            // is reported: of the numbers 1, 2, 2 only the third is a fault.
            if (trees.Find(other => other.Message.Number == tree.Number) != file) yield return file.Fault("number", $"{tree.Number} is another tree's number");
        }

        var known = trees.Select(tree => tree.Message.TreeId).ToHashSet();
        foreach (var tree in items.All.Where(item => item.Message.Type == ItemType.Tree && !known.Contains(item.Message.Id)))
            yield return tree.Fault("type", $"{tree.Message.Id} has no tree.json beside it");
    }
}
