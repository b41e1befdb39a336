/*
 * Fetches the start-up popups once, shows them one after another, and opens the list, from which
 * single announcements are fetched by id. Both ways end in ShowDetail, which records the
 * announcement as read, stores that record and fills the layer with a button leading to
 * OnSchemeAsync. The popup loop and Clear work on the same detailList, so emptying it from outside
 * ends a running loop. Await UnreadAnnouncementCountAsync before asking for preload details, as
 * there are none until the popups are loaded.
 */
namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto.Announcement;
using Varnel.Ostrel.Proto.VipMonth;
using Coordinate = Proto.Coordinate;
using SchemeType = Proto.AnnouncementButtonSchemeType;

/// <summary>The announcements: the popups that greet the player, the list, and what their buttons do.</summary>
/// <param name="onScheme">Follows a link within the game.</param>
public sealed class AnnouncementHandler(IAppHandlers handlers, Action<string> onScheme) : AbstractHandler(handlers)
{
    const string UrlSchemeParam = "[url_scheme]";
    const string OtherAppPackage = "varnel.companion";
    const double PopupInterval = 0.2;

    /// <summary>The popups still to show; null until the server has sent them.</summary>
    List<AnnouncementDetailReply>? detailList;
    AnnounceLayer? content;
    bool hasVipMonth;

    /// <summary>
    /// Read from local data at first use, then kept in memory; ShowDetail writes the whole of it
    /// back.
    /// </summary>
    AnnounceAlready Already { get => field ??= ReadAlready(); set; }

    static ClientVersionRequest Version => new() { ClientVersion = Device.Version };

    /// <summary>Loads the popups and drops those that were read, unless they are reminders and the game has just started.</summary>
    public async Task<int> UnreadAnnouncementCountAsync()
    {
        await LoadAnnouncementAsync();
        return detailList?.Count ?? 0;
    }

    public (List<string> ImageUrls, List<Coordinate> Outfits) GetPopupAnnouncePreloadDetail()
    {
        // Popups already taken for showing are no longer in the list, so this covers those still
        // waiting. Empty addresses and outfits that wear nothing are left out.
        var popups = detailList ?? [];
        var pictures = popups.Select(popup => popup.ImageUrl).Concat(popups.Select(popup => popup.FrontImageUrl));
        var outfits = popups.SelectMany(popup => popup.AvatarDetail?.AvatarCoorde ?? []).Where(outfit => outfit.Wearing != null);
        return ([.. pictures.Where(url => url != "")], [.. outfits]);
    }

    /// <summary>Shows the popups in turn. Ends after the last or with <see cref="Clear"/>; as cancelled with the handler.</summary>
    public async Task OpenAnnouncementPopupAsync()
    {
        await LoadAnnouncementAsync();
        if (detailList is not { } popups) return;

        AnnouncePager? pager = null;
        // A single popup needs no count.
        if (popups.Count > 1)
        {
            await OpenAsync<AnnounceBlocker>();
            pager = await OpenAsync<AnnouncePager>();
            pager.Setup(start: 0, popups.Count);
        }

        while (popups is [var next, ..])
        {
            // Taken out before it is shown, so a popup that fails isn't tried again. With three
            // popups the pager goes from 0/3 to 1/3 here, and the last one reads 3/3.
            popups.RemoveAt(0);
            pager?.Increment();
            await ShowPopupAsync(next);
            // The pause falls between popups only, and the count is checked after the wait for
            // closing, since Clear may have emptied the list meanwhile.
            if (popups.Count > 0) await Wait.Seconds(PopupInterval, Gone);
        }
        RemovePager();

        if (hasVipMonth) await OpenVipAnnouncePopupAsync();
    }

    /// <summary>Ends when the popup closes, or at once if the server doesn't send it.</summary>
    public async Task OpenVipAnnouncePopupAsync()
    {
        var reply = await Network.TryCallAsync(to => new VipMonth.VipMonthClient(to).GetAnnounceAsync(new Proto.Empty()));
        if (reply is null) return;

        var layer = await OpenAsync<VipAnnounceLayer>();
        layer.Setup(Master, reply, onScheme);
        await layer.WaitClosingAsync(Gone);
    }

    public void OpenAnnouncementList() => OpenListAsync().Forget(Gone);

    /// <summary>Ends the popups and closes what is open, since a link leads elsewhere.</summary>
    public void Clear()
    {
        detailList?.Clear();
        // Without this the loop would end, but the VIP popup would still follow it.
        hasVipMonth = false;
        content.Live()?.Close();
        RemovePager();
    }

    async Task LoadAnnouncementAsync()
    {
        // An empty list counts as loaded, so popups that were shown aren't fetched again. A failed
        // call leaves null, and the next caller asks once more.
        if (detailList != null) return;

        var reply = await Network.TryCallAsync(to => new Announcement.AnnouncementClient(to).PopupAsync(Version), repeatable: true);
        // The handler may have gone during the call; nothing is written for it then.
        Gone.ThrowIfCancellationRequested();
        Already = ReadAlready();
        hasVipMonth = reply is { IsVipMonthAnnounceTiming: true };
        // A popup that was read comes back only if it is a reminder and this key is present; one
        // that is unread is kept in either case.
        var reminds = TemporaryData.ContainsKey(TemporaryKey.FromTitleToPot);
        detailList = reply?.DetailList
            .Where(popup => (popup.IsRemind && reminds) || !Already.ContainsAlready($"{popup.AnnouncementId}")).ToList();
    }

    /// <summary>One that can't be shown is passed over: the room waits for the popups to end.</summary>
    async Task ShowPopupAsync(AnnouncementDetailReply detail)
    {
        try
        {
            // Popups go on Middle, whereas the pager's own layer is Front. Their web pages get an
            // empty nickname.
            var layer = await OpenLayerAsync(LayerType.Middle, nickname: "");
            ShowDetail(layer, detail, isPopup: true);
            await layer.WaitClosingAsync(Gone);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Error($"Announcement {detail.AnnouncementId} could not be shown: {failure}");
            // Forced, because the layer may already be open, half set up. Cancellation isn't
            // caught, so it ends the whole run.
            content.Live()?.Close(force: true);
        }
    }

    void RemovePager()
    {
        LayerHandler.Find<AnnouncePager>()?.Close();
        LayerHandler.Find<AnnounceBlocker>()?.Close();
    }

    async Task<AnnounceLayer> OpenLayerAsync(LayerType on, string nickname)
    {
        var layer = content = await OpenAsync<AnnounceLayer>(on);
        var account = UserModel.Account;
        // Requests from a page are tied to the layer's lifetime, not to the handler's.
        layer.SetupUser(
            nickname, account.Mycode, message => ExternalUrl.OpenFromPage(message, account.Mycode, account.EncMycode, layer.Gone));
        return layer;
    }

    async Task OpenListAsync()
    {
        var reply = await Network.CallAsync(to => new Announcement.AnnouncementClient(to).ListAsync(Version));
        var alreadyTag = new AnnounceAlreadyTagGroup(LocalData.GetString(LocalSaveKey.AnnounceAlreadyTagGroup));
        var layer = await OpenLayerAsync(LayerType.Front, UserModel.Account.Nickname);
        layer.Setup(reply, id => OpenAnnouncementAsync(layer, id).Forget(Gone), UpdateAlreadyTag, Already, alreadyTag);

        void UpdateAlreadyTag(AnnounceTagGroup group, long latestTime)
        {
            // Stored only when the group's record has really changed.
            if (alreadyTag.TryAdd(group, latestTime)) LocalData.SetString(LocalSaveKey.AnnounceAlreadyTagGroup, alreadyTag.ToJson());
        }
    }

    async Task OpenAnnouncementAsync(AnnounceLayer layer, int id)
    {
        var request = new AnnouncementDetailRequest { AnnouncementId = id, ClientVersion = Device.Version };
        var detail = await Network.CallAsync(to => new Announcement.AnnouncementClient(to).DetailAsync(request));
        // The player may have closed the list while the detail was loading; it is then neither
        // shown nor marked as read.
        if (!layer.IsClosing) ShowDetail(layer, detail, isPopup: false);
    }

    void ShowDetail(AnnounceLayer layer, AnnouncementDetailReply detail, bool isPopup)
    {
        Already.AddAlready($"{detail.AnnouncementId}", detail.EndDate);
        LocalData.SetString(LocalSaveKey.AnnounceAlready, Already.ToJson());
        layer.SetupDetail(detail, UserModel.Fashion.Coordinates, isPopup, CanFollow(detail), () => OnSchemeAsync(detail).Forget(Gone));
    }

    AnnounceAlready ReadAlready() => new(LocalData.GetString(LocalSaveKey.AnnounceAlready));

    /// <summary>A link must lead somewhere, and one that tracks needs the advertising id.</summary>
    bool CanFollow(AnnouncementDetailReply detail)
    {
        var link = detail.ButtonSchemeParam;
        if (link.Contains(UrlSchemeParam) && !AdsHelper.AllowTracking) return false;

        // Any type but None is enough, even with an empty link, as for CacheReset. With None, the
        // link itself must resolve to a scheme.
        return detail.ButtonSchemeType != SchemeType.ButtonSchemeTypeNone || Service.DeepLinkResolver(WithoutBlanks(link)).Scheme != null;
    }

    async Task OnSchemeAsync(AnnouncementDetailReply detail)
    {
        if (detail.ButtonSchemeType == SchemeType.CacheReset)
        {
            // Both copies must go: if only the stored one were deleted, the next ShowDetail would
            // write the old entries back from memory.
            Already.Clear();
            LocalData.DeleteKey(LocalSaveKey.AnnounceAlready);
            return;
        }

        // The reward is asked for before the link is followed, and also when there is no link.
        if (detail.ButtonSchemeRewardId != "")
            await Service.SomethingReward.SendLinkRewardRequest(detail.ButtonSchemeRewardId).WaitAsync(Gone);

        var link = detail.ButtonSchemeParam;
        if (link == "") return;

        // Addresses open outside the game; every other type is handed to the game's own link
        // handling.
        if (detail.ButtonSchemeType == SchemeType.ButtonSchemeTypeUrl) Device.OpenUrl(ToAddress(link));
        else onScheme(WithoutBlanks(link));
    }

    string ToAddress(string link)
    {
        var account = UserModel.Account;
        // A link without the placeholder just has the player's codes filled in; one with it gets a
        // query instead, where ins is 1 if the other app is installed and 0 if not.
        if (!link.Contains(UrlSchemeParam)) return ExternalUrl.FillCodes(link, account.Mycode, account.EncMycode);

        var parameters = $"playerid={account.Mycode}";
        AdsHelper.GetAdsId(id => parameters += $"&gps_adid={id}");
        return link.Replace(UrlSchemeParam, $"{parameters}&ins={(ManagedOtherApps.IsInstalled(OtherAppPackage) ? 1 : 0)}");
    }

    /// <summary>
    /// Removes ordinary spaces and the full-width ones of Japanese text, from anywhere in the link.
    /// </summary>
    static string WithoutBlanks(string link) => link.Replace(" ", "").Replace("\u3000", "");
}
