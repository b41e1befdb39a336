/*
 * Plans the bundles of item folders by their Group and Kind: one for templates, if any item of the
 * kind has one, and two for icons of different size. Plan is an iterator, so even its checks wait
 * until it is enumerated, and drawing waits until a plan's Fill runs. Icons also depend on the
 * mannequin's sources.
 */
using ContentBuilder.Drawings;
using ContentBuilder.Items;

namespace ContentBuilder.Bundles;

/// <summary>Items with the same first two parts of their ids share three bundles: templates, small and large pictures.</summary>
static class ItemFolders
{
    const int SmallIcon = 160, LargeIcon = 400;

    public static IEnumerable<BundlePlan> Plan(string folder, PackedSounds sounds)
    {
        if (!Directory.Exists(folder)) yield break;

        var rig = Path.Combine(Path.GetDirectoryName(folder)!, Rig.File);
        var mannequin = new Mannequin(Path.Combine(Path.GetDirectoryName(folder)!, Mannequin.File), rig);
        var items = Directory.GetDirectories(folder).Select(item => new ItemFolder(item)).ToList();
        // Runs before the first plan is yielded, so one wrong id, such as "a-b-c" with three
        // parts, leaves no item plans at all.
        foreach (var item in items.Where(item => item.Id.Split('-').Length != 4))
            throw new ContentException(Path.Combine(folder, item.Id), 1, "an item's id has four parts");

        foreach (var group in items.GroupBy(item => item.Group))
        {
            // Taken from the whole group and not from one kind, so a change to any of its items
            // changes the hash of every kind's bundles.
            var inputs = group.SelectMany(item => item.Sources).Distinct().SelectMany(Directory.GetFiles).Append(rig).ToList();
            foreach (var kind in group.Where(item => item.HasTemplate).GroupBy(item => item.Kind))
            {
                yield return new($"bundles/{kind.Key}/items/{group.Key}", [.. PackedSounds.WithInstruments(inputs)], bundle =>
                {
                    var sheet = new SheetBuilder { KeepsApart = true };
                    var bones = Rig.Load(rig);
                    foreach (var item in kind) item.Fill(bundle, sheet, bones, sounds);
                    sheet.Write(bundle);
                    TemplateCheck.Run(bundle, kind.Select(item => item.Template).Where(File.Exists));
                });
            }
            List<string> pictured = [.. inputs, .. mannequin.Sources];
            foreach (var kind in group.GroupBy(item => item.Kind))
            {
                yield return Icons("s", SmallIcon);
                yield return Icons("l", LargeIcon);

                // The fill runs after the loops have moved on; it still draws the right items
                // because each round has its own kind.
                BundlePlan Icons(string size, int side) => new($"bundles/{kind.Key}/thumbs_{size}/{group.Key}", pictured, bundle =>
                {
                    var sheet = new SheetBuilder { KeepsApart = true };
                    Parallel.ForEach(kind, item => item.AddIcon(sheet, mannequin, "_" + size, side));
                    sheet.Write(bundle);
                });
            }
        }
    }
}
