namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;
using static ImagePopupSpriteHolder;

// Deleting the account: a warning, the reason, a last question.
partial class SettingHandler
{
    const int WarningBackButton = 0, WarningNextButton = 1;

    async Task OpenWithdrawalPopupAsync()
    {
        var warning = await OpenAsync<EmptyLayer>(LayerType.Middle, SubLayerType.WithdrawalWarningLayer);
        warning.SelectObservable.Subscribe(button =>
        {
            if (button == WarningBackButton) warning.Close();
            else if (button == WarningNextButton) AskReasonAsync().Forget(Gone);
        }).AddTo(warning);
    }

    async Task AskReasonAsync()
    {
        var layer = await OpenAsync<WithdrawalInputReasonLayer>();
        layer.Sent.SubscribeFlow(WithdrawAsync).AddTo(layer);
    }

    async Task WithdrawAsync(string reason)
    {
        var leaves = await OpenWithdrawConfirmLayerAsync();

        // After a failure the reason stays, for another try.
        if (leaves && !await SendWithdrawalRequestAsync(reason)) return;

        LayerHandler.ForceRemoveLayer(LayerType.Middle, SubLayerType.WithdrawalWarningLayer, SubLayerType.WithdrawalInputReasonLayer);
        if (leaves) SceneHandler.LoadScene(SceneType.Title);
    }

    async Task<bool> OpenWithdrawConfirmLayerAsync()
    {
        var popup = await OpenAsync<ImagePopupLayer>(LayerType.Front);
        popup.SetImage(ImageType.WithdrawConfirm, removePaddings: true);
        var answer = popup.ConfirmAsync(title: "", "本当に退会しますか？\nペロリンたちには、もう会えなくなります。", yes: "退会する", no: "キャンセル");
        popup.SetSelectButtonColor(PopupLayer.SelectButtonType.GreenRed);
        return await answer;
    }

    /// <summary>Ends when the player has read how it went.</summary>
    async Task<bool> SendWithdrawalRequestAsync(string reason)
    {
        if (await Network.TryCallAsync(to => new Account.AccountClient(to).WithdrawAsync(new WithdrawRequest { Reason = reason })) == null)
        {
            await NotifyFailureAsync();
            return false;
        }

        LocalData.DeleteUser(LocalData.UserKey);
        // The next player's sliders start at full volume.
        soundVolume.Bgm = soundVolume.SystemSe = soundVolume.CharacterSe = soundVolume.Jingle = soundVolume.Voice = 1;
        NotificationHandler.CancelAll();
        var popup = await OpenAsync<ImagePopupLayer>(LayerType.Front);
        popup.SetImage(ImageType.WithdrawFinished, removePaddings: true);
        popup.UpdateOkButtonContent(useText: false);
        return await popup.AnswerAsync<bool>(
            answer => popup.SetupSimple("退会が完了しました。\nいままで遊んでくれて、ありがとう。", confirm: "", () => answer(true)));
    }
}
