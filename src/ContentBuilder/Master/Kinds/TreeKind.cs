/*
 * Ties each tree to its fruit and badge. Complete takes the tree's id from the entry's name,
 * Faults checks the three ids against the item types, and Publish writes the entries into the
 * clients' tree table.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>Which fruit and badge a tree gives, from the "tree.json" beside each tree.</summary>
sealed class TreeKind() : ContentKind<TreeMasterItem>("items/*/tree.json")
{
    protected override void Complete(MessageFile<TreeMasterItem> file, Sources sources) => file.Message.TreeId = file.Name;

    protected override IEnumerable<ContentException> Faults(MessageFile<TreeMasterItem> file, Sources sources)
    {
        var tree = file.Message;
        var items = sources.Items;
        if (items.TypeOf(tree.TreeId) != ItemType.Tree) yield return file.Fault("", $"{tree.TreeId} is no tree");
        if (items.TypeOf(tree.FruitId) != ItemType.Fruit) yield return file.Fault("fruit_id", $"'{tree.FruitId}' is no fruit");
        if (items.TypeOf(tree.BadgeId) != ItemType.FruitBadge) yield return file.Fault("badge_id", $"'{tree.BadgeId}' is no badge");
        if (tree.NeedFruit < 1) yield return file.Fault("need_fruit", $"a badge of {tree.TreeId} needs at least one fruit");
        // The first tree with a number keeps it, and each later one with the same number gets the
        // fault.
        if (Read(sources).First(other => other.Message.Number == tree.Number) != file)
            yield return file.Fault("number", $"{tree.Number} is another tree's number");
    }

    protected override void Publish(IReadOnlyList<TreeMasterItem> entries, Sources sources)
    {
        sources.Table<TreeMasterList>().List.AddRange(entries);
        // Faults only sees trees that have an entry, so what Items.Lacking reports for trees and
        // "tree.json" is added here. MasterTables looks at these faults after all kinds are built
        // and writes nothing if there are any.
        sources.Faults.AddRange(sources.Items.Lacking(ItemType.Tree, "tree.json"));
    }
}
