/*
 * Runs the screens for hidden words: the list with its input field, a word's menu, the editing
 * page and the popups. OpenNgWordLayer loads the setting and opens the list, whose signals start
 * adding a word or open its menu, which leads on to editing or deletion. Each successful change
 * answers with the whole setting, and the list is redrawn from it if it is still there.
 * AskBeforeLoss protects typed text on both input pages.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;
using PopupMode = PeloraNoteNgWordPopupLayer.Mode;

// The hidden words. The notes that lie open below follow a change with their next load.
partial class PeloraNoteHandler
{
    const string KnownWordCode = "PeloraNoteNgWordAlreadyRegistered";

    /// <summary>
    /// Refusals that have a popup of their own, keyed by the server's status message. Others are
    /// shown with the message of their exception.
    /// </summary>
    static readonly Dictionary<string, PopupMode> NgWordRefusals = new()
    {
        ["PeloraNoteNgWordTooMany"] = PopupMode.WordIsFull,
        [KnownWordCode] = PopupMode.AlreadyRegistered,
    };

    /// <param name="defaultWord">Stands in the field at first.</param>
    public void OpenNgWordLayer(string defaultWord = "") => OpenNgWordsAsync(defaultWord).Forget(Gone);

    async Task OpenNgWordsAsync(string defaultWord)
    {
        if (await model.GetNgWordSettingAsync() is not { } setting) return;

        var list = await ReopenAsync<PeloraNoteNgWordLayer>();
        list.RegisterSubject.SubscribeFlow(word => AddNgWordAsync(list, word)).AddTo(list);
        list.OptionSubject.SubscribeFlow(word => OpenNgWordOptionLayer(list, word)).AddTo(list);
        AskBeforeLoss(list);
        Network.StayOnLostConnection().AddTo(list);
        list.Setup(setting, defaultWord);
    }

    async Task AddNgWordAsync(PeloraNoteNgWordLayer list, string word)
    {
        // Adding throws on refusal instead of returning null, so the catches decide what the
        // player sees, and their order matters. If the server already knows a word that the shown
        // list lacks, the first catch treats it as added and reloads the setting. If the list has
        // the word, the second catch shows the AlreadyRegistered popup.
        try
        {
            ShowAdded((await model.AddNgWordAsync(word)).Setting);
        }
        catch (GrpcClientException refusal) when (refusal.StatusMessage == KnownWordCode && !list.CurrentSetting.NgWordList.Contains(word))
        {
            // An earlier attempt has gone through, but its reply was lost.
            if (await model.GetNgWordSettingAsync() is { } setting) ShowAdded(setting);
        }
        catch (GrpcClientException refusal) when (!refusal.IsShown && !refusal.IsDropped)
        {
            if (NgWordRefusals.TryGetValue(refusal.StatusMessage, out var mode)) await OpenNgWordPopup(mode);
            else await NotifyAsync(title: "", refusal.Message, face: PopupFace.Worried);
        }

        void ShowAdded(NgWordSettingReply setting)
        {
            // The list may have closed during the request; the toast appears either way.
            list.Live()?.Show(setting);
            Service.Header.AddToast("登録しました");
        }
    }

    async Task OpenNgWordOptionLayer(PeloraNoteNgWordLayer list, string word)
    {
        var menu = await ReopenAsync<PeloraNoteNgWordOptionLayer>();
        // Deletion asks first, and && stops there if the player declines, so no request is sent.
        if (await menu.ChooseAsync() == PeloraNoteNgWordOptionLayer.Option.Edit) await OpenEditNgWordLayer(list, word);
        else if (await OpenNgWordPopup(PopupMode.ConfirmToDelete) && await model.DeleteNgWordAsync(word) is { } reply)
            list.Live()?.Show(reply.Setting);
    }

    async Task OpenEditNgWordLayer(PeloraNoteNgWordLayer list, string word)
    {
        var edit = await ReopenAsync<PeloraNoteNgWordEditLayer>();
        edit.RegisterSubject.SubscribeFlow(UpdateAsync).AddTo(edit);
        AskBeforeLoss(edit);
        edit.Setup(list.CurrentSetting, word);

        async Task UpdateAsync(string next)
        {
            // Without a reply the page stays open with the typed word, so the player can try
            // again.
            if (await model.UpdateNgWordAsync(word, next) is not { } reply) return;

            list.Live()?.Show(reply.Setting);
            Service.Header.AddToast("編集しました");
            edit.Live()?.Close();
        }
    }

    void AskBeforeLoss(AbstractPeloraNoteNgWordLayer screen)
    {
        // Text can be lost in two ways: by something that consults Service.Unsaved, or by going
        // back on the screen itself, which raises ConfirmCloseSubject. Both ask through the same
        // popup. A screen that is already closing, or has no change, isn't held.
        Service.Unsaved.Hold(() => screen is { IsClosing: false, IsChanged: true }, _ => MayDropAsync()).AddTo(screen);
        screen.ConfirmCloseSubject.SubscribeFlow(async () =>
        {
            // The screen is looked up again because it may have gone while the popup waited for an
            // answer.
            if (await MayDropAsync()) screen.Live()?.Close();
        }).AddTo(screen);

        Task<bool> MayDropAsync() => OpenNgWordPopup(PopupMode.ConfirmToClose);
    }

    /// <summary>Whether the player has confirmed.</summary>
    async Task<bool> OpenNgWordPopup(PopupMode mode) => await (await OpenAsync<PeloraNoteNgWordPopupLayer>()).AskAsync(mode);
}
