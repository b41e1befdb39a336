namespace Varnel.Ostrel;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

/// <summary>Marks a button of the home menus while there is news for it, and leads to that.</summary>
public sealed class MainMenuButtonEffect : Q7ButtonEffect<MainMenuType>
{
    /// <summary>A button that stands for several notices leads to the first of these that is open.</summary>
    static readonly (NoticeType Notice, MainMenuType Menu)[] Shortcuts =
    [
        (NoticeType.QuestClear, MainMenuType.Quest),
        (NoticeType.MissionClear, MainMenuType.QuestMission),
        (NoticeType.QuestSpecialClear, MainMenuType.QuestSpecial),
        (NoticeType.Quest, MainMenuType.Quest),
        (NoticeType.QuestSpecial, MainMenuType.QuestSpecial),
        (NoticeType.VoziYellReceive, MainMenuType.VoziYellReceive),
        (NoticeType.Friend, MainMenuType.FriendAccepting),
    ];

    /// <summary>The buttons whose features open in the course of the game, each with its key.</summary>
    static readonly Dictionary<MainMenuType, Func<IUserContentStatus, bool>> Locks = new()
    {
        [MainMenuType.Quest] = content => content.IsOpenQuest(out _),
        [MainMenuType.Catalog] = content => content.IsReleaseQuenletMasterProgress(QuestTask.WishlistRegister),
        [MainMenuType.NoteMyself] = content => content.IsReleaseQuenletMasterProgress(QuestTask.PeloranotePost),
        [MainMenuType.GiftSend] = content => content.IsReleaseQuenletMasterProgress(QuestTask.GiftSend),
        [MainMenuType.Exchange] = content => content.IsReleaseQuenletMasterProgress(QuestTask.GiftSend),
        [MainMenuType.FruitCollection] = content => content.IsReleaseQuenletMasterProgress(QuestTask.OwnBadge),
    };

    /// <summary>Where the button leads now.</summary>
    public MainMenuType TargetFor(Func<NoticeType, bool> exists) => Shortcuts
        .Where(shortcut => BadgeKeys.Contains(shortcut.Notice) && exists(shortcut.Notice))
        .Select(shortcut => shortcut.Menu).FirstOrDefault(Type);

    public void ShowLock(IUserContentStatus content)
    {
        if (Locks.TryGetValue(Type, out var isOpen)) ShowLock(isOpen(content));
    }
}
