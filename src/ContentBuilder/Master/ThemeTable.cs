using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master;

/// <summary>The themes by which lists group items: each file of "themes" with the items whose ids begin with its group.</summary>
static class ThemeTable
{
    public static ItemThemeDataReply Read(string folder, ItemTable items, Action<Exception> fault)
    {
        var table = new ItemThemeDataReply();
        foreach (var file in MasterTables.Files(folder, "*.json"))
            MasterTables.Try(fault, () =>
            {
                var theme = new MessageFile<ItemTheme>(file, "group", "story", "idea", "palette", "room");
                var group = theme.Other("group") ?? throw theme.Fault("group", "the theme names no group");
                // Hair is owned whole.
                var members = items.All.Select(item => item.Message)
                    .Where(item => item.Id.StartsWith(group + "-", StringComparison.Ordinal))
                    .Where(item => item.Type is not (ItemType.FrontHair or ItemType.BackHair))
                    .ToList();
                if (members.Count == 0) return;

                theme.Message.Id = Path.GetFileNameWithoutExtension(file);
                theme.Message.StartAt = members.Min(item => item.StartAt);
                theme.Message.ItemIdList.AddRange(members.Select(item => item.Id));
                // Clients tell themes apart by their first store, and list none without one.
                // TODO(Shop): name the gachas and stores that sell the theme in place of its group
                theme.Message.StoreList.Add(new StoreInfo { Id = group });
                table.ThemeList.Add(theme.Message);
            });
        return table;
    }
}
