/*
 * Leads from the edit menu to the screens that change the own store: an interior picker, and one
 * text editor that serves both title and message. The picker previews each choice through the
 * model and sends it on confirmation. Both texts go through SaveTexts, whose answer decides
 * whether the editor closes.
 */
namespace Varnel.Ostrel.Fleamarket;

// The own store's interior, title and message.
partial class FleaMarketScene
{
    async Task OpenEditShopDropDownLayer()
    {
        var menu = await OpenAsync<FleaMarketEditShopDropDownLayer>();
        // The menu is already closing when a choice arrives, so these subscriptions are tied to
        // the stay and not to the menu.
        menu.CancelDisplayModeChosen.SubscribeFlow(() => SetCancelDisplayMode(isActive: true)).AddTo(stay!);
        menu.ChangeInteriorChosen.SubscribeFlow(OpenInteriorSelectLayer).AddTo(stay!);
        menu.EditTitleChosen.SubscribeFlow(OpenEditTitleLayer).AddTo(stay!);
        menu.EditStoreMessageChosen.SubscribeFlow(OpenEditStoreMessageLayer).AddTo(stay!);
    }

    async Task OpenInteriorSelectLayer()
    {
        var picker = await OpenAsync<FleaMarketInteriorSelectLayer>();
        picker.Setup(model.EventInfo.InteriorDetailList.Count, model.CurrentInteriorIndex, model.GetInteriorThumbnailData);
        picker.Selected.Subscribe(index =>
        {
            model.PreviewInteriorIndex = index;
            layer.Show(model);
        }).AddTo(picker);

        footer?.SetHideFooter(isHide: true);
        var isConfirmed = await picker.ConfirmAsync();
        footer?.SetHideFooter(isHide: false);
        if (isConfirmed) await model.ChangeInteriorAsync(model.GetCurrentInteriorInfo().InteriorId).WaitAsync(Left);
        // The tapped choice is kept nowhere but in the preview, so it is cleared after the id to
        // save has been read.
        model.PreviewInteriorIndex = null;
        if (isConfirmed) await RefreshList();
        else layer.Show(model);
    }

    async Task OpenEditTitleLayer()
    {
        var editor = await OpenTextEditorAsync();
        // Both texts are sent together. Each editor passes the other text along unchanged, read
        // from the model at the moment of saving.
        editor.Setup(
            model.StoreInfo.Title, resetText: model.DefaultSelfStoreTitle, isTitle: true,
            title => SaveTexts(title, model.StoreInfo.StoreMessage, toast: "お店の名前を変更しました"));
    }

    async Task OpenEditStoreMessageLayer()
    {
        var editor = await OpenTextEditorAsync();
        editor.Setup(
            model.StoreInfo.StoreMessage, FleaMarketModel.DefaultSelfStoreMessage, isTitle: false,
            message => SaveTexts(model.StoreInfo.Title, message, toast: "お店のひとことを変更しました"));
    }

    /// <summary>A lost connection doesn't cost the player what was typed.</summary>
    async Task<FleaMarketRenameLayer> OpenTextEditorAsync()
    {
        var editor = await OpenAsync<FleaMarketRenameLayer>();
        Network.StayOnLostConnection().AddTo(editor);
        return editor;
    }

    async Task<bool> SaveTexts(string title, string message, string toast)
    {
        if (!model.IsMyStore || !await model.EditTitleAndStoreMessageAsync(title, message).WaitAsync(Left)) return false;

        Service.Header.AddToast(ToastType.Check, toast);
        // Not awaited, so the editor can close on the answer below without waiting for the redraw.
        RefreshList().Forget(Left);
        return true;
    }
}
