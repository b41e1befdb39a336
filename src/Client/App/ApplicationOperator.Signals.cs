/*
 * Decides what follows when the network, the assets or an uncaught task report something.
 * RecvGrpcHeader marks data as outdated when a reply's headers say so. The failure handlers mostly
 * end in AddErrorPopup, which asks titleReturn whether the message is to be shown and, once it is
 * closed, whether the title must be loaded. That object is the state they share, and
 * ForceLoadTitleScene and LoadingScene tell it how the return goes on.
 */
namespace Varnel.Ostrel;

using Corvel.Asset;
using Grpc.Core;

partial class ApplicationOperator
{
    /// <summary>
    /// In lower case, as Metadata stores its keys, so that a plain comparison finds them.
    /// </summary>
    const string HeaderNoticeKey = "q7-notice", HeaderQuestKey = "q7-quest", HeaderTutorialKey = "q7-tutorial";
    const string HeaderMasterChecksum = "q7-master-checksum";

    const double MissingPicturesPause = 5;

    readonly TitleReturn titleReturn = new();

    public bool ReturnsToTitle => titleReturn.IsCertain;

    /// <summary>Replies report in their headers what else has changed.</summary>
    void RecvGrpcHeader(Metadata meta)
    {
        foreach (var entry in meta)
        {
            // Reading Value of a binary entry would throw.
            if (entry.IsBinary) continue;

            // The flags count only when they parse as true. The checksum is no such word and
            // therefore lands in this branch, where a flag that says false is passed over because
            // its key doesn't match.
            if (!bool.TryParse(entry.Value, out var changed) || !changed)
            {
                if (entry.Key == HeaderMasterChecksum && entry.Value != "") Master.UpdateMasterChecksum(entry.Value);
            }
            else if (entry.Key == HeaderNoticeKey) userModel.NoticeEntity.SetDirty(isShown: sceneHandler.CurrentScene == SceneType.Pot);
            else if (entry.Key == HeaderQuestKey) Service.QuestNotice.SetDirty();
            else if (entry.Key == HeaderTutorialKey) userModel.TutorialEntity.SetDirty();
        }
    }

    public void AddErrorPopup(ErrorPopupParam param) => AddErrorPopupAsync(param).Forget();

    async Task AddErrorPopupAsync(ErrorPopupParam param)
    {
        LayerHandler.ClearLoading();
        // When titleReturn declines the message, no popup opens, but OnLeave still runs for the
        // caller. If no other message is open and a login is wanted, the title loads at once.
        if (!titleReturn.Tell(param))
        {
            if (titleReturn is { IsTelling: false, WantsLogin: true }) ForceLoadTitleScene();
            param.OnLeave?.Invoke();
            return;
        }

        var popup = await LayerHandler.AddPopupLayer();
        if (param.Select) popup.SetupNotify(param.Title, param.Message, goesOn => Close(goesOn));
        else popup.SetupNotifyOnly(param.Title, param.Message, () => Close(true));
        popup.ShowFace(PopupFace.Worried);

        void Close(bool goesOn)
        {
            // Asked before the callback runs, since that could report another error and change
            // what titleReturn knows.
            var isLast = titleReturn.Heard();
            (goesOn ? param.OnClose : param.OnLeave)?.Invoke();
            // Refusing leads to the title right away; going on leads there only when Heard says
            // so.
            if (!goesOn || isLast) ForceLoadTitleScene();
        }
    }

    void ForceLoadTitleScene()
    {
        // WantsLogin is read before Leave is called, and decides whether the title opens with its
        // login active.
        if (titleReturn.WantsLogin) sceneHandler.ForceLoadScene(SceneType.Title, ("shouldActiveLogin", true));
        else sceneHandler.ForceLoadScene(SceneType.Title);
        titleReturn.Leave();
    }

    /// <summary>Many fail at once, and one message tells of all.</summary>
    async Task ReportMissingPicturesAsync()
    {
        Service.Header.AddToast("通信できず、画像を読み込めませんでした");
        await Wait.Seconds(MissingPicturesPause);
    }

    void OnAssetLoadError(LoadException error)
    {
        // Stays out of the log while a message is open or the title is loading.
        if (titleReturn is { IsTelling: false, IsLoading: false }) Log.Error(error.Message);
        var message = $"アセットエラーが発生しました\nタイトルに戻ります\ncode: {(int)error.Error}";
        // A full disk comes first, whatever the error's type. A failed download while the network
        // handler stays only asks to try again; the rest returns to the title. The server gets the
        // report in each case.
        if (Files.IsDiskFull) ReportFullDisk();
        else if (error.Error == ErrorType.DownloadError && networkHandler.Stays)
            AddErrorPopup(new() { Title = "通信エラー", Message = NetworkHandler.TryAgain });
        else AddErrorPopup(new() { Title = "アセットエラー", Message = message, ReturnTitle = true });
        networkHandler.SendErrorLog(
            $"status ASSET_ERROR, errorType {error.Error}, httpStatusCode {error.HttpStatusCode}, " +
            $"AssetBundle {error.AssetBundle}, Asset {error.Asset}, stackTrace {error.StackTrace}");
    }

    /// <summary>Whatever nobody else has caught leads back to the title, or the player would be left before a closed cover.</summary>
    void OnUnobservedTaskException(Exception failure)
    {
        // The call that it repeated is still running, with its indicator.
        if (failure is GrpcClientException { IsDropped: true }) return;

        if (failure is GrpcClientException refusal)
        {
            Log.Note(refusal.ToString());
            LayerHandler.ClearLoading();
            // With no cover in the way the player can go on, so a refused call ends here. Under a
            // cover, a refusal already shown loads the title directly unless a message is still
            // open; otherwise the popup below explains the return.
            if (!IsCovered) return;
            if (refusal.IsShown && !titleReturn.IsTelling)
            {
                ForceLoadTitleScene();
                return;
            }
        }
        else Log.Error(failure.ToString());

        titleReturn.End();
        if (failure is IOException && Files.IsDiskFull) ReportFullDisk();
        else AddErrorPopup(new() { Title = "システムエラー", Message = $"システムエラーが発生しました\nタイトルに戻ります\n[{failure.HResult}]", ReturnTitle = true });
    }

    void ReportFullDisk() =>
        AddErrorPopup(new() { Title = "空き容量不足", Message = DiskSpace.TooLittle, ReturnTitle = true });

    /// <summary>Where no program opens web pages, the player can still take the address elsewhere.</summary>
    async Task OfferAddressAsync(string address)
    {
        var popup = await LayerHandler.AddPopupLayer();
        popup.UsePlainBody();
        if (!await popup.OfferAsync($"ブラウザを開けませんでした。\n次のアドレスをご覧ください。\n\n{address}", "コピーする")) return;

        Clipboard.Text = address;
        Service.Header.AddToast(ToastType.Check, "コピーしました", ToastTag.CopyClipboard);
    }

    /// <summary>
    /// True while a curtain or a blackout on the front layer covers the scene.
    /// </summary>
    bool IsCovered => LayerHandler.ExistsCurtain() || LayerHandler.Exists(LayerType.Front, SubLayerType.Blackout);

    async Task ForceUpdatePopup()
    {
        LayerHandler.ClearLoading();
        var confirm = await LayerHandler.OpenAsync<UpdateConfirmLayer>();
        // Declining the update leads back to the title, accepting opens the store's page.
        confirm.Setup(update =>
        {
            if (!update) sceneHandler.ForceLoadScene(SceneType.Title);
            else Device.OpenUrl(ExternalUrl.GetStoreURL());
        });
    }
}
