namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;
using static Varnel.Ostrel.Proto.TutorialFlag;

// Which tip the own room shows next.
partial class TutorialService
{
    const int ZoridoShopLevel = 7;

    /// <summary>The tips in their order, each with what it waits for.</summary>
    static readonly (TutorialFlag Tip, Func<DueTips, bool> IsDue)[] TipOrder =
    [
        (FirstQuest, now => now.Tutorial.IsOpenQuest(out _)),
        (EditProfile, now => now.Tutorial.IsCompleted(FirstQuest)),
        (CreatableFruitBadge, now => now.FindFruitForBadge()),
        Released(OpenCoordinationBook),
        Released(OpenPotLayout),
        (OpenZoridoShop, now => now.User.Account.Level >= ZoridoShopLevel),
        Released(SearchProfile),
        (OpenPeloraNote, now => now.Tutorial.CanStarted(OpenPeloraNote) && now.Tutorial.IsOpenNote(out _)),
        Released(OpenMyWishList),
        Released(Badge),
        Released(OpenMyDoubleList),
        Released(ReturnGiftAround),
        Released(OpenVoziYell),
        Released(ProfileFriendPointRankRegular),
        Released(TutorialFlag.FriendTag),
        (ReleaseMemoriesPhoto, now => now.Tutorial.IsReleasePhoto),
        (OpenMemoriesAlbum, now => now.Tutorial.IsCompleted(ReleaseMemoriesPhoto)),
        (SharingFruit, now => now.User.Notice.Exists(NoticeType.SharingFruitTake) && now.Tutorial.IsOpenSharingFruit()),
        (InviteOpen, now => now.CanOpenInvite),
        (InviteReceive, now => now.User.Notice.Exists(NoticeType.InviteReceive)),
    ];

    Task reading = Task.CompletedTask;

    /// <summary>The first tip that is due and unseen, or <see cref="TutorialFlag.Unknwn"/>.</summary>
    public TutorialFlag GetPotCurrentState(bool canOpenInvite)
    {
        var now = new DueTips(userModel, canOpenInvite, FindFruitForBadge);
        return TipOrder.FirstOrDefault(row => !IsCompleted(row.Tip) && row.IsDue(now)).Tip;
    }

    /// <summary>Null for the tips that lead through screens, which the hub makes itself.</summary>
    public TipProcess? CreateTutorial(TutorialFlag flag) =>
        FeatureTips.All.TryGetValue(flag, out var tip) ? new TipProcess(layer, tip.Topic, tip.Steps) : null;

    /// <summary>For a page whose link names it. The next may begin when it has been read: a double tap asks only once.</summary>
    /// <param name="gone">Cancelled with the page, so that the tip doesn't go on elsewhere.</param>
    public void ReadTip(string name, CancellationToken gone)
    {
        if (reading.IsCompleted && Enum.TryParse<TutorialFlag>(name, out var flag) && CreateTutorial(flag) is { } tip)
            reading = tip.FinishObservable.FirstAsync(gone);
    }

    /// <summary>A tip that waits only for the server's word.</summary>
    static (TutorialFlag, Func<DueTips, bool>) Released(TutorialFlag tip) => (tip, now => now.Tutorial.CanStarted(tip));

    /// <summary>Whether a badge can be made. If so, the header's button shows and the fruit book opens at that fruit.</summary>
    public bool FindFruitForBadge()
    {
        if (!userModel.Tutorial.IsReleaseQuenletMasterProgress(QuestTask.OwnBadge)) return false;
        if (temporaryData.ContainsKey(TemporaryKey.LastCanMakeFruit) && userModel.Notice.Exists(NoticeType.FruitCollection)) return true;

        if (master.Tree.Settings.FirstOrDefault(userModel.OwnItem.CanMakeBadge) is not { } ready) return false;

        userModel.Notice.Add(NoticeType.FruitCollection, DateTime.MaxValue);
        temporaryData.Add(TemporaryKey.LastCanMakeFruit, ready.FruitId);
        return true;
    }

    sealed record DueTips(IUserModel User, bool CanOpenInvite, Func<bool> FindFruitForBadge)
    {
        public IUserTutorialModel Tutorial => User.Tutorial;
    }
}
