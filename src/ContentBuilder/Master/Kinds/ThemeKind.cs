using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>
/// The themes by which lists group items: each with the items whose ids begin with its group. Its presents aren't drawn, and it is
/// complete without them. Shops add themselves.
/// </summary>
sealed class ThemeKind() : ContentKind<ItemTheme>("themes/*.json", "group", "story", "idea", "palette", "room")
{
    protected override void Complete(MessageFile<ItemTheme> file, Sources sources)
    {
        var group = file.Other("group") ?? throw file.Fault("group", "the theme names no group");
        // Hair is owned whole.
        var members = sources.Items.All.Select(item => item.Message)
            .Where(item => item.Id.StartsWith(group + "-", StringComparison.Ordinal))
            .Where(item => item.Type is not (ItemType.FrontHair or ItemType.BackHair))
            .ToList();

        var theme = file.Message;
        theme.Id = file.Name;
        theme.StartAt = members.Select(item => item.StartAt).DefaultIfEmpty().Min();
        theme.ItemIdList.AddRange(members.Select(item => item.Id).Except(theme.PresentIdList));
        // Clients identify a theme by its first store, which therefore stays the same whoever sells the theme.
        theme.StoreList.Add(new StoreInfo { Id = group });
    }

    protected override void Publish(IReadOnlyList<ItemTheme> entries, Sources sources) =>
        sources.Table<ItemThemeDataReply>().ThemeList.AddRange(entries.Where(theme => theme.ItemIdList.Count > 0));
}
