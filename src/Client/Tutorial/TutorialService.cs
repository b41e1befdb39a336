namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

/// <summary>What follows the first guidance: why a feature is still locked, how-to pages, the tip that is due, and prompts.</summary>
public sealed partial class TutorialService(
    LayerHandler layer, INetworkHandler network, IUserModel userModel, MasterHandler master,
    UserPrefs localData, TemporaryData temporaryData)
{
    static readonly Dictionary<TutorialFlag, ExternalUrlPage> FlagToPage = new()
    {
        [TutorialFlag.Tired] = ExternalUrlPage.HowToTired,
        [TutorialFlag.GetOwnerBonus] = ExternalUrlPage.HowToGetOwnerBonus,
        [TutorialFlag.LevelUpperLimit] = ExternalUrlPage.HowToLevelUpperLimit,
        [TutorialFlag.OpenItemRecycle] = ExternalUrlPage.HowToItemRecycle,
        [TutorialFlag.OpenLuckyBag] = ExternalUrlPage.HowToLuckyBag,
        [TutorialFlag.OpenQuenlowLuckyBag] = ExternalUrlPage.HowToQuenlowLuckyBag,
        [TutorialFlag.OpenCartShop] = ExternalUrlPage.HowToCarShop,
        [TutorialFlag.OpenSingleShop] = ExternalUrlPage.HowToSingleShop,
        [TutorialFlag.OpenChoiceLuckyBag] = ExternalUrlPage.HowToLuckyChoiceBag,
    };

    Action? randomVisit;

    public delegate bool LevelGate(out int releaseLevel);

    /// <summary>Null until the first sign-in.</summary>
    public NotificationHandler? Notification { get; set; }

    /// <summary>Each scene from which the player can set out says how. Null while there is none.</summary>
    public void SetRandomVisitAction(Action? randomVisit) => this.randomVisit = randomVisit;

    public bool IsCompleted(TutorialFlag flag) => userModel.Tutorial.IsCompleted(flag);

    /// <summary>The flag's guide may start and hasn't been seen.</summary>
    public bool IsOpen(TutorialFlag flag) => !IsCompleted(flag) && userModel.Tutorial.CanStarted(flag);

    /// <summary>Whoever goes on only once the server knows awaits <see cref="IUserTutorialModel.UpdateFlagAsync"/> instead.</summary>
    public void MarkSeen(TutorialFlag flag) => userModel.Tutorial.UpdateFlagAsync(flag).Forget();

    public void NotAvailablePopup() => NotifyAsync("この機能はまだ利用できません").Forget();

    public void PopupQuenletMasterProgress() =>
        NotifyAsync("この機能はやりこみクエスト\n「クエンレットマスター」を進めると\nつかえるようになります").Forget();

    /// <summary>Names the level at which a feature opens, and offers a random visit to gain it.</summary>
    public void LimitedByLevelPopup(int releaseLevel) => OfferVisitAsync(releaseLevel).Forget();

    /// <summary>Whether the player's level opens a feature. If not, they are told.</summary>
    public bool PassLevel(LevelGate isOpen)
    {
        if (isOpen(out var level)) return true;

        LimitedByLevelPopup(level);
        return false;
    }

    /// <summary>Whether the missions have opened the feature of a task. If not, the player is told.</summary>
    public bool PassMission(QuestTask task)
    {
        if (userModel.Tutorial.IsReleaseQuenletMasterProgress(task)) return true;

        PopupQuenletMasterProgress();
        return false;
    }

    /// <summary>Whether the player's own photos are open. If not, they are told.</summary>
    public bool PassMemories()
    {
        if (userModel.Tutorial.IsOpenMemories()) return true;

        NotAvailablePopup();
        return false;
    }

    /// <summary>Shows the flag's how-to page unless the player has seen it, and marks it as seen.</summary>
    /// <param name="onClose">Runs when the page closes, or at once if none is shown.</param>
    public void OpenHowto(TutorialFlag flag, Action? onClose = null)
    {
        if (IsCompleted(flag))
        {
            onClose?.Invoke();
            return;
        }

        MarkSeen(flag);
        OpenHawTo(flag, onClose);
    }

    /// <summary>Shows the flag's how-to page whether or not the player has seen it.</summary>
    public void OpenHawTo(TutorialFlag flag, Action? onClose = null)
    {
        if (FlagToPage.TryGetValue(flag, out var page)) OpenPageAsync(page, onClose).Forget();
        else onClose?.Invoke();
    }

    public Observable<Unit> OpenHowtoObservable(TutorialFlag flag) => Callbacks.ToObservable(done => OpenHowto(flag, done));

    /// <summary>After a watering, a harvest or care: a player who has just reached the top level reads what that means.</summary>
    public Observable<Unit> AfterTreeActionObservable(bool levelup) =>
        levelup && userModel.Account.IsMaxLevel ? OpenHowtoObservable(TutorialFlag.LevelUpperLimit) : Observable.ReturnUnit();

    async Task NotifyAsync(string body) => await (await layer.OpenAsync<PopupLayer>(LayerType.Front)).NotifyAsync(title: "", body);

    async Task OfferVisitAsync(int releaseLevel)
    {
        var body = $"この機能はLv{releaseLevel}でつかえるようになります\n「おでかけ」から「きままに」を選んで\nお世話を手伝ってLvをあげてみましょう";
        var popup = await layer.OpenAsync<PopupLayer>(LayerType.Front);
        if (await popup.OfferAsync(body, "きままにへ")) randomVisit?.Invoke();
    }

    async Task OpenPageAsync(ExternalUrlPage page, Action? onClose)
    {
        var popup = await layer.OpenAsync<WebViewPopup>();
        popup.Setup(userModel.Account.Mycode, userModel.Account.EncMycode, page, cleanCache: false, onClose);
    }
}
