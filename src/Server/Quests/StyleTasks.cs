/*
 * Translates a change of outfit or room into the tasks that quests ask for. Dressed takes the
 * clothes of both coordinates and Furnished the ids of the placed items; each counts the plain
 * change, then the colours, recent items and matching pieces. Colours, shared clothes and themes
 * travel as details, which QuestCounter compares with a quest's TaskDetail.
 */
namespace Varnel.Ostrel.Server.Quests;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>What a change of clothes or furniture counts for.</summary>
public static class StyleTasks
{
    const long Recently = 7 * Time.Day;
    const int MatchingPieces = 3;

    public static void Dressed(Call call, Coordinate first, Coordinate second)
    {
        string[] worn = [.. Clothes(first.Wearing), .. Clothes(second.Wearing)];
        call.Count(QuestTask.Dressup);
        call.Count(QuestTask.DressupWithColorItem, details: Colors(call, worn));
        if (AnyIsRecent(call, worn)) call.Count(QuestTask.DressupWithRecentlyItem);
        // Ids worn by both: A and B against B and C share B. The pattern needs at least one, so
        // outfits with nothing in common don't count.
        if (Clothes(first.Wearing).Intersect(Clothes(second.Wearing)).ToList() is [_, ..] shared)
            call.Count(QuestTask.MatchingDressup, details: shared);
    }

    public static void Furnished(Call call, IReadOnlyList<string> placed)
    {
        call.Count(QuestTask.PotLayout);
        call.Count(QuestTask.PotLayoutWithColorItem, details: Colors(call, placed));
        if (AnyIsRecent(call, placed)) call.Count(QuestTask.PotLayoutWithRecentlyItem);

        // An id begins with the group of its theme.
        var themes = placed.CountBy(id => id.Split('-')[0]).Where(theme => theme.Value >= MatchingPieces)
            .Select(theme => theme.Key).ToList();
        // Two pieces of a theme are too few, three make it a detail. Several themes still make one
        // count, with all of them as details.
        if (themes.Count > 0) call.Count(QuestTask.SpMatchingPotLayout, details: themes);
    }

    /// <summary>Without face and hair.</summary>
    static IEnumerable<string> Clothes(Wearing worn) =>
        new[] { worn.Tops, worn.Bottoms, worn.Onepiece, worn.Shoes }
            .Concat(worn.Inners).Concat(worn.Outers).Concat(worn.Accessories).Concat(worn.HairAccessories)
            .Select(item => item.Id).Where(id => id != "");

    /// <summary>
    /// Ids without an entry in the content are left out before their colours are looked up.
    /// </summary>
    static string[] Colors(Call call, IEnumerable<string> itemIds) =>
        [.. itemIds.Where(call.Content.Items.ContainsKey).SelectMany(id => call.Item(id).Colors)];

    /// <summary>
    /// One item is enough. An item last updated exactly seven days ago is no longer recent.
    /// </summary>
    static bool AnyIsRecent(Call call, IEnumerable<string> itemIds) =>
        itemIds.Any(id => call.Now - call.Get<OwnedItem>(call.Me, id).UpdatedAt < Recently);
}
