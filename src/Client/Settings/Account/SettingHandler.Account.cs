namespace Varnel.Ostrel.Settings;

using Varnel.Ostrel.Proto;

// The login for other devices, the player's code and the link to the social network.
partial class SettingHandler
{
    async Task OpenAccountAsync()
    {
        try
        {
            var reply = await Network.CallAsync(to => new Account.AccountClient(to).GetAccountAsync(new Empty()));
            await (reply.LoginId == "" ? OpenAccountRegisterAsync(defaultId: "") : OpenAccountUpdateAsync(reply.LoginId));
        }
        catch (GrpcClientException failure) when (!failure.IsDropped)
        {
            await NotifyFailureAsync();
        }
    }

    Task NotifyFailureAsync() => NotifyAsync("エラー", "通信エラーが発生しました", layer: LayerType.Front, face: PopupFace.Worried);

    async Task OpenAccountUpdateAsync(string id)
    {
        var layer = await OpenAsync<AccountUpdateLayer>();
        layer.Setup(id, onUpdate: current => OpenAccountRegisterAsync(current).Forget(Gone));
    }

    async Task OpenAccountRegisterAsync(string defaultId)
    {
        var layer = await OpenAsync<AccountRegisterLayer>();
        layer.Setup(defaultId, onDecision: (id, password) => LinkAsync(layer, id, password).Forget(Gone));
    }

    /// <summary>After a refusal or a lost connection the screen keeps its entries, so that the player can correct them or try again.</summary>
    async Task LinkAsync(AccountRegisterLayer layer, string id, string password)
    {
        using var stay = Network.StayOnLostConnection();
        var isLinked = false;
        await Network.Session!.LinkAsync(id, password, callback: () => isLinked = true, errorCallback: null);
        if (!isLinked) return;

        Service.Header.AddToast(ToastType.Check, "アカウント情報を更新しました");
        await layer.CloseWait();
        await OpenAccountUpdateAsync(id);
    }

    async Task OpenMyCodeAsync()
    {
        var layer = await OpenAsync<MyCodeLayer>();
        layer.Setup(LocalData.GetString(LocalSaveKey.MyCode), addToast: (type, message) => Service.Header.AddToast(type, message));
    }

    async Task OpenTwitterSettingAsync()
    {
        var status = await Network.CallAsync(to => new SNS.SNSClient(to).GetSNSStatusAsync(new SNSStatusRequest { FromMainPage = false }));
        var layer = await OpenAsync<TwitterSettingLayer>();
        layer.SetToggle(status.TwitterLinked);
        layer.Switched.SubscribeFlow(SwitchAsync).AddTo(layer);

        async Task SwitchAsync(bool isOn)
        {
            if (isOn && onSelect != null)
            {
                onSelect(MainMenuType.Sns);
                layer.Close();
                LayerHandler.Find<SettingLayer>()?.Close();
                return;
            }

            var isLinked = !isOn && !await TryDisconnectAsync(hasBonus: status.TwitterFollow);
            layer.Live()?.SetToggle(isLinked);
        }
    }

    async Task<bool> TryDisconnectAsync(bool hasBonus)
    {
        const string Question = "継続特典ボーナスがリセットされますが\n連携を解除してもよろしいですか？";
        if (hasBonus && !await ConfirmAsync(title: "", Question, layer: LayerType.Middle)) return false;

        var request = new SNSLinkRequest { SnsType = SNSType.Twitter };
        return await Network.TryCallAsync(to => new SNS.SNSClient(to).DisconnectAsync(request)) != null;
    }
}
