/*
 * Gives the quests of each set their category, order and level, checks them and publishes their
 * rewards. Complete copies the category down from the set and works out the other values from the
 * place in the list, so the order in the JSON matters. Faults checks ids across all sets, not just
 * its own file.
 */
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;

namespace ContentBuilder.Master.Kinds;

/// <summary>Sets of daily quests, missions and special quests. The missions of a group form a chain, in the order written.</summary>
sealed class QuestKind() : ContentKind<QuestSet>("quests/*/quests.json")
{
    /// <summary>
    /// Each set spans 100 order numbers, so a set must stay within that many quests to keep clear
    /// of the next.
    /// </summary>
    const int MostInSet = 100;

    protected override void Complete(MessageFile<QuestSet> file, Sources sources)
    {
        var set = file.Message;
        foreach (var (index, quest) in set.Quests.Index())
        {
            quest.Category = set.Category;
            // Missions are equals, so the list can begin with those whose reward waits.
            var isMission = set.Category == QuestCategory.Mission;
            // In a set of order 2, the fourth daily quest gets 2 * 100 + 3 = 203, while every
            // mission gets 200.
            quest.Order = set.Order * MostInSet + (isMission ? 0 : index);
            // The level is the place within the group, counted up to and including this quest:
            // groups a, b, a give levels 1, 1, 2.
            if (isMission) quest.Level = set.Quests.Take(index + 1).Count(step => step.Group == quest.Group);
        }
    }

    protected override IEnumerable<ContentException> Faults(MessageFile<QuestSet> file, Sources sources)
    {
        var set = file.Message;
        var isSpecial = set.Category == QuestCategory.Special;
        if (isSpecial != file.Tells("schedule")) yield return file.Fault("category", "special quests have a schedule, and only they");
        if (isSpecial && (set.Picture == "" || set.TextColor is null))
            yield return file.Fault("picture", "picture or text colour is missing");

        // This set is among those read, so the lookup below finds each of its ids. A shared id is
        // reported for every quest that has it.
        var ids = Read(sources).SelectMany(other => other.Message.Quests).CountBy(quest => quest.Id).ToDictionary();
        foreach (var quest in set.Quests)
        {
            if (ids[quest.Id] > 1) yield return file.Fault(quest.Id, $"there are several quests '{quest.Id}'");
            if (quest.TaskCount < 1 || quest.Rewards.Count == 0)
                yield return file.Fault(quest.Id, $"{quest.Id} needs a count and a reward");
            if (!isSpecial && quest.Group == "") yield return file.Fault(quest.Id, $"{quest.Id} has no group");
            if (set.Category == QuestCategory.Mission && quest.TaskDetail != "")
                yield return file.Fault(quest.Id, "a mission counts a whole life, of which no details are kept");
        }
    }

    protected override void Publish(IReadOnlyList<QuestSet> entries, Sources sources) => sources.AddToRoute("quest", "クエスト",
        entries.SelectMany(set => set.Quests).SelectMany(quest => quest.Rewards, (_, reward) => reward.ItemId)
            .Where(EventGoods.IsCollected));
}
