namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;

// Which tip the own room shows next.
partial class TutorialService
{
    Task reading = Task.CompletedTask;

    /// <summary>The first tip that is due and unseen, or <see cref="TutorialFlag.Unknwn"/>.</summary>
    public TutorialFlag GetPotCurrentState(bool canOpenInvite)
    {
        var now = new DueTips(userModel, canOpenInvite, FindFruitForBadge);
        return Array.Find(Tip.All, tip => !IsCompleted(tip.Flag) && tip.IsDue(now))?.Flag ?? TutorialFlag.Unknwn;
    }

    /// <summary>For a page whose link names it. The next may begin when it has been read: a double tap asks only once.</summary>
    /// <param name="gone">Cancelled with the page, so that the tip doesn't go on elsewhere.</param>
    public void ReadTip(string name, CancellationToken gone)
    {
        if (!reading.IsCompleted || !Enum.TryParse<TutorialFlag>(name, out var flag) || Tip.Find(flag) is not { } tip) return;

        var narrator = new Narrator(layer);
        gone.Register(narrator.Dispose);
        reading = tip.TellAsync(narrator);
    }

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
}
