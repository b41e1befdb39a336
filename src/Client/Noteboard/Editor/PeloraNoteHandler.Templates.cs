/*
 * Fills page drafts with ready-made content from PeloraNoteContent, in two ways. The guides fill a
 * new draft and open an editor on it, which then counts as prefilled and doesn't offer the stored
 * draft. The template button of an open editor leads to OpenCreateTemplateLayer, which changes the
 * draft on screen. There each choice ends in OverwriteAsync, so that input isn't replaced without
 * a question.
 */
namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// Ready-made pages: templates fill an open editor, guides open a filled one.
partial class PeloraNoteHandler
{
    public void OpenWaterNote(ClientItemMst tree) => OpenCreateLayerGuide(PeloraNoteContent.WaterRequest(tree));

    public void OpenHarvestNote(ClientItemMst tree, ClientItemMst fruit) =>
        OpenCreateLayerGuide(PeloraNoteContent.HarvestNotice(tree, fruit));

    /// <summary>Advertises the player's stall with its unsold items.</summary>
    public void OpenFleaMarketNote(IEnumerable<string> itemsId, string storeTitle)
    {
        // Ids without a master entry become null here and are dropped by FleaMarketAdvert.
        if (PassMissionGate()) OpenCreateLayerGuide(PeloraNoteContent.FleaMarketAdvert(storeTitle, itemsId.Select(Items.GetOrDefault)));
    }

    void OpenCreateLayerGuide(PeloraNoteContent content)
    {
        var draft = new PeloraNoteDraftData();
        // The filled draft counts as input, so leaving the editor asks about it even if the player
        // has typed nothing.
        draft.Override(content);
        OpenCreateLayer(noteLayer: null, draft);
    }

    async Task OpenCreateTemplateLayer(PeloraNoteDraftData draft)
    {
        if (currentTreeInfo == null) await RefreshTreeInfoAsync();
        // The templates need the tree's item for its name, so without it the menu doesn't open.
        if (currentTreeInfo is not { } treeInfo || Items.GetOrDefault(treeInfo.TreeId) is not { } tree) return;

        // One menu entry has two outcomes: a harvestable tree gives the harvest notice, any other
        // the request for water. The guarded case must stand first, because the second matches the
        // same type without a condition.
        switch (await (await ReopenAsync<PeloraNoteTemplateLayer>()).ChooseAsync())
        {
            case PeloraNoteTemplateType.WateringRequestOrHarvestNotice when treeInfo.IsHarvestable:
                var notice = PeloraNoteContent.HarvestNotice(tree, Items.GetOrDefault(treeInfo.FruitId));
                await OverwriteAsync(draft, notice, ToastTag.NotePageHarvestTemplateInserted);
                break;
            case PeloraNoteTemplateType.WateringRequestOrHarvestNotice:
                await OverwriteAsync(draft, PeloraNoteContent.WaterRequest(tree), ToastTag.NotePageWateringTemplateInserted);
                break;
            case PeloraNoteTemplateType.DuplicateOtherNote:
                await OpenPageSelectorAsync(draft);
                break;
            case PeloraNoteTemplateType.AdvertiseMyFleaMarket:
                await AdvertiseStallAsync(draft);
                break;
        }
    }

    async Task OpenPageSelectorAsync(PeloraNoteDraftData draft)
    {
        var filter = new PeloraNoteFilterData { MyCode = MyCode, SortType = { Value = PeloraNoteSortType.PageCreateDesc } };
        // The first batch is fetched before the selector opens, so without a reply the player
        // stays in the editor.
        if (await model.GetNoteAsync(PeloraNoteModel.CreateNoteRequestParam(filter, offset: 0)) is not { } reply) return;

        var selector = await ReopenAsync<PeloraNotePageSelectorLayer>();
        selector.SelectCopySubject.SubscribeFlow(CopyAsync).AddTo(selector);
        selector.Setup(filter);
        SetupList(selector, model.CreateBatch(Items, reply),
            new() { IsShowCommentText = true, IsShowCopyButton = true, IgnoreSelectPage = true, IgnoreSelectItem = true });

        async Task CopyAsync(PeloraNoteData page)
        {
            // If the player keeps the input, the selector stays open for another choice. It may
            // have closed during the question, hence Live.
            if (await OverwriteAsync(draft, model.GetContent(page), ToastTag.NotePageDuplicated)) selector.Live()?.Close();
        }
    }

    async Task AdvertiseStallAsync(PeloraNoteDraftData draft)
    {
        var stall = await model.GetFleaMarketStoreInfoAsync();
        // A missing stall and a stall with everything sold take the same way: the first gives
        // null, the second a list of 0, and neither matches Count > 0.
        if (stall?.DisplayList.Where(item => !item.SoldOut).ToList() is not { Count: > 0 } unsold)
        {
            await NotifyAsync(title: "", "ビヴァルズマルシェ開催中に\n出品したアイテムが\nある場合利用できます");
            return;
        }

        var advert = PeloraNoteContent.FleaMarketAdvert(stall.Title, unsold.Select(item => Items.GetOrDefault(item.ItemId)));
        await OverwriteAsync(draft, advert, ToastTag.NotePageFleaMarketTemplateInserted);
    }

    /// <summary>Asks first if the draft holds input. False if the player keeps that.</summary>
    async Task<bool> OverwriteAsync(PeloraNoteDraftData draft, PeloraNoteContent content, ToastTag toast)
    {
        // IsEditing and not IsChanged: a page opened for editing holds text worth asking about
        // even before its first change.
        if (draft.IsEditing && !await OpenPopup(PeloraNoteCommonPopupType.OverwriteConfirmation)) return false;

        draft.Override(content);
        ToastByTag(toast);
        return true;
    }
}
