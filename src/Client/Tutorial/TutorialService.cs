namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Settings;

/// <summary>What follows the first guidance: why a feature is still locked, how-to pages, the tip that is due, and prompts.</summary>
public sealed partial class TutorialService(
    LayerHandler layer, INetworkHandler network, IUserModel userModel, MasterHandler master,
    UserPrefs localData, TemporaryData temporaryData)
{
    /// <summary>The how-to pages, each with the words that offer it.</summary>
    static readonly Dictionary<TutorialFlag, (ExternalUrlPage Page, string Offer)> FlagToPage = new()
    {
        [TutorialFlag.Tired] = (ExternalUrlPage.HowToTired, "<b>げんき</b>が足りないと\n水やりや収穫ができません"),
        [TutorialFlag.GetOwnerBonus] = (ExternalUrlPage.HowToGetOwnerBonus, "木のお世話をしてもらうと\n<b>お礼のziv</b>がたまります"),
        [TutorialFlag.LevelUpperLimit] = (ExternalUrlPage.HowToLevelUpperLimit, "おめでとうございます！\n<b>いちばん上のレベル</b>になりました"),
        [TutorialFlag.OpenItemRecycle] = (ExternalUrlPage.HowToItemRecycle, "あまっているアイテムは\n<b>zivにかえられます</b>"),
        [TutorialFlag.OpenLuckyBag] = (ExternalUrlPage.HowToLuckyBag, "<b>福袋</b>にはテーマのアイテムが\nまとめて入っています"),
        [TutorialFlag.OpenQuenlowLuckyBag] = (ExternalUrlPage.HowToQuenlowLuckyBag, "<b>レア以上だけ</b>をつめた\n特別な箱です"),
        [TutorialFlag.OpenCartShop] = (ExternalUrlPage.HowToCarShop, "ほしいアイテムを<b>カート</b>に入れて\nまとめて買えるお店です"),
        [TutorialFlag.OpenSingleShop] = (ExternalUrlPage.HowToSingleShop, "アイテムを<b>ひとつずつ</b>\n選んで買えるお店です"),
        [TutorialFlag.OpenChoiceLuckyBag] = (ExternalUrlPage.HowToLuckyChoiceBag, "<b>テーマをえらべる</b>福袋です"),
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

    /// <param name="opener">The mission that opens the feature.</param>
    public void PopupQuenletMasterProgress(string opener) => NotifyAsync(
        "この機能はやりこみクエスト\n「クエンレットマスター」を進めると\nつかえるようになります"
        + (opener == "" ? "" : $"\n（「{opener}」までクリア）")).Forget();

    /// <summary>Names the level at which a feature opens, and offers a random visit to gain it.</summary>
    public void LimitedByLevelPopup(int releaseLevel) => OfferVisitAsync(releaseLevel).Forget();

    /// <summary>Whether the player's level opens a feature. If not, they are told.</summary>
    public bool PassLevel(LevelGate isOpen)
    {
        if (isOpen(out var level)) return true;

        LimitedByLevelPopup(level);
        return false;
    }

    /// <summary>The level that opens something next, and what that is; null once all is open.</summary>
    public (int Level, string Features)? FindNextOpening()
    {
        (string Name, LevelGate IsOpen)[] gates =
        [
            ("クエスト", userModel.Tutorial.IsOpenQuest), ("イベント", userModel.Tutorial.IsOpenSpecialGacha),
            ("みんなのノート", userModel.Tutorial.IsOpenNote),  // one's own waits for a mission
        ];
        var next = gates.Select(gate => (gate.Name, IsOpen: gate.IsOpen(out var level), Level: level)).Where(gate => !gate.IsOpen)
            .GroupBy(gate => gate.Level, gate => gate.Name).MinBy(group => group.Key);
        return next == null ? null : (next.Key, string.Join("・", next));
    }

    /// <summary>Whether the missions have opened the feature of a task. If not, the player is told.</summary>
    public bool PassMission(QuestTask task)
    {
        if (userModel.Tutorial.IsReleaseQuenletMasterProgress(task)) return true;

        PopupQuenletMasterProgress(userModel.Tutorial.GetOpeningMission(task));
        return false;
    }

    /// <summary>Whether the player's own photos are open. If not, they are told.</summary>
    public bool PassMemories()
    {
        if (userModel.Tutorial.IsOpenMemories()) return true;

        NotifyAsync($"この機能はLv{UserTutorialModel.PhotoLevel}になるか\nあと{userModel.Tutorial.MinutesToPhoto}分たつと\nつかえるようになります").Forget();
        return false;
    }

    /// <summary>Says in passing, and only once, what the flag's how-to page is about. A tap on the words opens it.</summary>
    /// <inheritdoc cref="OfferOnceAsync"/>
    public void OfferHowto(TutorialFlag flag, Action<TutorialHint>? place = null) => OfferHowtoAsync(flag, place).Forget();

    /// <summary>Offers something in passing, and only once. Whether the player wants to hear more.</summary>
    /// <param name="place">Moves the words to where they cover nothing that matters.</param>
    public async Task<bool> OfferOnceAsync(TutorialFlag flag, string message, Action<TutorialHint>? place = null)
    {
        var offer = ToPlayer(flag);
        if (IsCompleted(flag) || !offered.Add(offer)) return false;

        var hint = await layer.OpenAsync<TutorialHint>();
        place?.Invoke(hint);
        var isAsked = await hint.OfferAsync(message);
        EndAsync().Forget();
        return isAsked;

        async Task EndAsync()
        {
            if (!ComesAgain(flag, hint)) await userModel.Tutorial.UpdateFlagAsync(flag);
            offered.Remove(offer);
        }
    }

    /// <summary>Whether an offer that has closed is to come at the next occasion: once more, if it was touched away unread.</summary>
    public bool ComesAgain(TutorialFlag flag, TutorialHint hint)
    {
        if (!hint.IsMissed || localData.GetValue(LocalSaveKey.MissedOffer, $"{flag}", defaultValue: false)) return false;

        localData.SetValue(LocalSaveKey.MissedOffer, $"{flag}", value: true);
        return true;
    }

    /// <summary>After a watering, a harvest or care: a player who has just reached the top level may read what that means.</summary>
    /// <inheritdoc cref="OfferOnceAsync"/>
    public void AfterTreeAction(bool levelup, Action<TutorialHint>? place = null)
    {
        if (levelup && userModel.Account.IsMaxLevel) OfferHowto(TutorialFlag.LevelUpperLimit, place);
    }

    async Task OfferHowtoAsync(TutorialFlag flag, Action<TutorialHint>? place)
    {
        if (!FlagToPage.TryGetValue(flag, out var howto)) await userModel.Tutorial.UpdateFlagAsync(flag);
        else if (await OfferOnceAsync(flag, howto.Offer, place)) await OpenPageAsync(howto.Page);
    }

    async Task NotifyAsync(string body) => await (await layer.OpenAsync<PopupLayer>(LayerType.Front)).NotifyAsync(title: "", body);

    async Task OfferVisitAsync(int releaseLevel)
    {
        var body = $"この機能はLv{releaseLevel}でつかえるようになります\n「おでかけ」から「きままに」を選んで\nお世話を手伝ってLvをあげてみましょう";
        var popup = await layer.OpenAsync<PopupLayer>(LayerType.Front);
        if (await popup.OfferAsync(body, "きままにへ")) randomVisit?.Invoke();
    }

    async Task OpenPageAsync(ExternalUrlPage page)
    {
        var popup = await layer.OpenAsync<WebViewPopup>();
        var title = ExternalUrl.GetTitle(ExternalUrlPage.Howto);
        popup.Setup(userModel.Account.Mycode, userModel.Account.EncMycode, ExternalUrl.GetURL(page), title, cleanCache: false, onClose: null);
    }
}
