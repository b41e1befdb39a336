namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Home;
using Varnel.Ostrel.Visit;

/// <summary>
/// Announces a feature and leads to its button in the header. The feature's own guide goes on from there, and marks the flag.
/// </summary>
public sealed class OpenHeaderProcess(IAppHandlers handlers, HubControls hub) : AbstractHubGuide(handlers, hub)
{
    public AbstractHubGuide StartBadgeCollection(FruitCollectionHandler collection) => Start(
        NoticeType.FruitCollection, () => collection.CollectionRoot != null,
        "たくさんの木の実が集まりました！\nバッジが作れるようです");

    public AbstractHubGuide StartQuest(QuestHandler quests) => Start(
        NoticeType.Quest, () => quests.ContentRoot != null,
        "ペローラの経験が溜まったことで\n<b>クエスト</b>で遊べるようになりました！",
        "<b>zuを集めるコツ</b>は\nクエストをたくさんクリアすることです",
        "さっそくどんなクエストがあるのか\n確認してみましょう");

    AbstractHubGuide Start(NoticeType badge, Func<bool> isOpen, params string[] pages) => Run(async () =>
    {
        LockHub();
        await TellAsync(pages);
        await LeadThroughHeaderAsync(badge, isOpen);
        return false;
    });
}
