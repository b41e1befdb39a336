namespace Varnel.Ostrel;

using Corvel.Asset;
using Grpc.Core;

partial class ApplicationOperator
{
    const string HeaderNoticeKey = "q7-notice", HeaderQuestKey = "q7-quest", HeaderTutorialKey = "q7-tutorial";
    const string HeaderMasterChecksum = "q7-master-checksum";

    const double MissingPicturesPause = 5;

    /// <summary>One failure popup is open. Of others that come meanwhile only the wishes for the title and its login are kept.</summary>
    bool errorPopup, titleWanted, loginWanted;

    /// <summary>On the way to the title nobody needs to hear what else fails of what is left behind.</summary>
    bool returning;

    public bool ReturnsToTitle => returning || errorPopup && titleWanted;

    /// <summary>Replies report in their headers what else has changed.</summary>
    void RecvGrpcHeader(Metadata meta)
    {
        foreach (var entry in meta)
        {
            if (entry.IsBinary) continue;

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
        loginWanted |= param.ShouldActiveLogin;
        if (errorPopup || returning && param.ReturnTitle)
        {
            if (!errorPopup && loginWanted) ForceLoadTitleScene();
            titleWanted |= param.ReturnTitle;
            param.OnLeave?.Invoke();
            return;
        }

        errorPopup = true;
        titleWanted = param.ReturnTitle && !param.Select;
        var popup = await LayerHandler.AddPopupLayer();
        if (param.Select) popup.SetupNotify(param.Title, param.Message, goesOn => Close(goesOn));
        else popup.SetupNotifyOnly(param.Title, param.Message, () => Close(true));
        popup.ShowFace(PopupFace.Worried);

        void Close(bool goesOn)
        {
            errorPopup = false;
            (goesOn ? param.OnClose : param.OnLeave)?.Invoke();
            if (!goesOn || titleWanted) ForceLoadTitleScene();
        }
    }

    void ForceLoadTitleScene()
    {
        if (loginWanted) sceneHandler.ForceLoadScene(SceneType.Title, ("shouldActiveLogin", true));
        else sceneHandler.ForceLoadScene(SceneType.Title);
        returning = true;
        loginWanted = false;
    }

    /// <summary>Many fail at once, and one message tells of all.</summary>
    async Task ReportMissingPicturesAsync()
    {
        Service.Header.AddToast("通信できず、画像を読み込めませんでした");
        await Wait.Seconds(MissingPicturesPause);
    }

    void OnAssetLoadError(LoadException error)
    {
        if (!errorPopup && !returning) Log.Error(error.Message);
        var message = $"アセットエラーが発生しました\nタイトルに戻ります\ncode: {(int)error.Error}";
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
            if (!IsCovered) return;
            if (refusal.IsShown && !errorPopup)
            {
                ForceLoadTitleScene();
                return;
            }
        }
        else Log.Error(failure.ToString());

        returning = false;
        if (failure is IOException && Files.IsDiskFull) ReportFullDisk();
        else AddErrorPopup(new() { Title = "システムエラー", Message = $"システムエラーが発生しました\nタイトルに戻ります\n[{failure.HResult}]", ReturnTitle = true });
    }

    void ReportFullDisk() =>
        AddErrorPopup(new() { Title = "空き容量不足", Message = DiskSpace.TooLittle, ReturnTitle = true });

    bool IsCovered => LayerHandler.ExistsCurtain() || LayerHandler.Exists(LayerType.Front, SubLayerType.Blackout);

    async Task ForceUpdatePopup()
    {
        LayerHandler.ClearLoading();
        var confirm = await LayerHandler.OpenAsync<UpdateConfirmLayer>();
        confirm.Setup(update =>
        {
            if (!update) sceneHandler.ForceLoadScene(SceneType.Title);
            else Device.OpenUrl(ExternalUrl.GetStoreURL());
        });
    }
}
