using ContentBuilder.Drawings;
using ContentBuilder.Items;

namespace ContentBuilder.Bundles;

/// <summary>Items with the same first two parts of their ids share three bundles: templates, small and large pictures.</summary>
static class ItemFolders
{
    const int SmallIcon = 160, LargeIcon = 400;

    public static IEnumerable<BundlePlan> Plan(string folder)
    {
        if (!Directory.Exists(folder)) yield break;

        var rig = Path.Combine(Path.GetDirectoryName(folder)!, Rig.File);
        var items = Directory.GetDirectories(folder).Select(item => new ItemFolder(item)).ToList();
        foreach (var item in items.Where(item => item.Id.Split('-').Length != 4))
            throw new ContentException(Path.Combine(folder, item.Id), 1, "an item's id has four parts");

        foreach (var group in items.Where(item => item.IsWorn || item.IsInRoom).GroupBy(item => (Kind: item.IsWorn ? "fashion" : "pot", item.Group)))
        {
            var inputs = group.SelectMany(item => item.Sources).Distinct().SelectMany(Directory.GetFiles).Append(rig).ToList();
            yield return new($"bundles/{group.Key.Kind}/items/{group.Key.Group}", inputs, bundle =>
            {
                var sheet = new SheetBuilder();
                var bones = Rig.Load(rig);
                foreach (var item in group) item.Fill(bundle, sheet, bones);
                sheet.Write(bundle);
            });
            yield return Icons("thumbs_s", "_s", SmallIcon);
            yield return Icons("thumbs_l", "_l", LargeIcon);

            BundlePlan Icons(string size, string suffix, int side) => new($"bundles/{group.Key.Kind}/{size}/{group.Key.Group}", inputs, bundle =>
            {
                var sheet = new SheetBuilder();
                Parallel.ForEach(group, item => item.AddIcon(sheet, suffix, side));
                sheet.Write(bundle);
            });
        }
    }
}
