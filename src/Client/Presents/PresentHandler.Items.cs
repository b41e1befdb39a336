/*
 * Lets the player choose what to give, and keeps the stock and prices of open models up to date.
 * ListenToItems binds a list to a model; its add button leads through ChooseSourceAsync to the
 * inventory, the friend's wishes or the fruit collection, and picks from all three end in the
 * model's Add. RenewPrices and FollowStock go through OpenModels, which finds the models by their
 * live screens, and ask TryLoadPricesAsync for new prices.
 */
namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

// Choosing items, on the gift screen and in an answer to a proposal.
partial class PresentHandler
{
    /// <summary>
    /// Closed as a group, both before the collection is asked for and after a fruit is picked.
    /// </summary>
    static readonly SubLayerType[] FruitScreens =
        [SubLayerType.FruitCollection, SubLayerType.FruitBadgeDetail, SubLayerType.BadgeCreateConfirm, SubLayerType.BadgeCreate];

    readonly Signal<(ProfileInfo Friend, List<string> Listed, Action<string> OnSelect)> openFruitCollection = new();

    /// <summary>The player wants to pick a fruit from a friend's collection.</summary>
    public Observable<(ProfileInfo Friend, List<string> Listed, Action<string> OnSelect)> OpenFruitCollectionObservable =>
        openFruitCollection;

    /// <summary>The gift or proposal, and the exchange, that lie open.</summary>
    IEnumerable<PresentModel> OpenModels =>
        new[] { presentLayer.Live()?.Model, statusLayer.Live()?.Model }.OfType<PresentModel>().Distinct();

    /// <summary>A purchase above these screens may have earned the month's bonus, which makes giving cheaper.</summary>
    public void RenewPrices()
    {
        // A model without prices hasn't been priced, so there is nothing to renew.
        foreach (var model in OpenModels.Where(model => model.Prices.Count > 0)) TryLoadPricesAsync(model).Forget(Gone);
    }

    /// <summary>On screens above these, copies may be received, bought, given away, recycled or made into a badge.</summary>
    void FollowStock()
    {
        // A proposal under review lies on both screens with one model; Distinct in OpenModels
        // keeps it from being handled twice.
        foreach (var model in OpenModels)
        {
            // Must be read before UpdateStock: prices that were there and are gone afterwards show
            // that the stock change has dropped them.
            var isPriced = model.Prices.Count > 0;
            model.UpdateStock();
            // An answer asks for its prices by itself.
            if (isPriced && model.Prices.Count == 0 && model.Exchange.Status == GiftboxExchangeStatus.None)
                TryLoadPricesAsync(model).Forget(Gone);
        }
    }

    /// <summary>
    /// The model comes as a function and is fetched at each event, so the list follows a model that
    /// is replaced later.
    /// </summary>
    void ListenToItems(PresentItemList list, Func<PresentModel> model)
    {
        list.AddClicked.SubscribeFlow(() => ChooseSourceAsync(model())).AddTo(list);
        list.Increased.Subscribe(id => model().Increase(id)).AddTo(list);
        list.Decreased.Subscribe(id => model().Decrease(id)).AddTo(list);
        list.Deleted.Subscribe(id => model().Delete(id)).AddTo(list);
        list.Tapped.Subscribe(OpenItemDetail).AddTo(list);
    }

    void OpenItemDetail(string id) => Service.ItemDetail.Open(id, allowGotoShop: false);

    async Task ChooseSourceAsync(PresentModel model)
    {
        // Without a friend there are no wishes or fruits to choose from, so the question is
        // skipped.
        if (!model.HasFriend)
        {
            await PickFromInventoryAsync(model);
            return;
        }

        var popup = await OpenAsync<PresentSelectLayer>();
        // The popup answers with the method to run next. The fruit choice is null when nobody
        // listens to openFruitCollection, as the tap would lead nowhere.
        var pick = await popup.AnswerAsync<Func<PresentModel, Task>>(answer => popup.Setup(
            onTapMyInventory: () => answer(PickFromInventoryAsync),
            onTapFriendWishList: () => answer(PickFromWishesAsync),
            onTapFriendFruitCollection: openFruitCollection.Heard ? () => answer(PickFruitAsync) : null));
        // The popup has to be gone before the chosen screen opens.
        await popup.CloseWait();
        await pick(model);
    }

    Task PickFromInventoryAsync(PresentModel model) => inventory.OpenInventorySelectMode(
        (_, ids) => OnSelectItems(model, ids),
        new()
        {
            Mode = Mode.PRESENT,
            SelectedItems = Preselection(model),
            Sorting = new(
                new() { WhereFilterUsed = FilterUsingScene.Present }, new() { WhereFilterUsed = FilterUsingScene.PresentTheme }, IsSaved: true),
        });

    Task PickFromWishesAsync(PresentModel model)
    {
        inventory.OpenInventory(
            (_, ids) => OnSelectItems(model, ids),
            new()
            {
                Category = MainCategory.WISH,
                Mode = Mode.PRESENT,
                SelectedItems = Preselection(model),
                Profile = ProfileOfFriend(model),
            });
        // Nothing is waited for here; the finished task gives the method the shape that
        // ChooseSourceAsync expects.
        return Task.CompletedTask;
    }

    async Task PickFruitAsync(PresentModel model)
    {
        await LayerHandler.RemoveLayerAsync(LayerType.Middle, FruitScreens);
        // Listeners get the ids already chosen and a callback, which starts SelectAsync for the
        // picked fruit.
        openFruitCollection.Raise((ProfileOfFriend(model), [.. model.Items.Select(item => item.Id)], id => SelectAsync(id).Forget(Gone)));

        async Task SelectAsync(string id)
        {
            // If the item stays locked, the fruit screens remain open and nothing is added.
            if (!await Service.ItemDetail.UnlockAsync(id, UnlockQuestions.ToGive)) return;

            // Not awaited, so the fruit joins the model without waiting for the screens to close.
            LayerHandler.RemoveLayerAsync(LayerType.Middle, FruitScreens).Forget(Gone);
            model.Add([id]);
        }
    }

    void OnSelectItems(PresentModel model, List<string> ids)
    {
        // Added before the inventory closes, so the list below already has the new items.
        model.Add(ids);
        inventory.CloseInventory();
    }

    /// <summary>False if the call has failed, or the list has changed meanwhile.</summary>
    async Task<bool> TryLoadPricesAsync(PresentModel model)
    {
        // Asks for all goods in one call. The player can change them while it runs, so TakePrices
        // has the last word on the reply.
        var request = new PriceInfoList { PriceInfoList_ = { model.Goods.Select(goods => new PriceInfo { Item = goods }) } };
        var reply = await Network.TryCallAsync(to => new Present.PresentClient(to).GetSendPriceAsync(request), repeatable: true);
        return reply != null && model.TakePrices(reply);
    }

    static List<SelectItemData> Preselection(PresentModel model) => [.. model.Items.Select(item => new SelectItemData(item.Id))];

    /// <summary>
    /// Built from what the model knows of the friend. The status is fixed, since ChooseSourceAsync
    /// offers wishes and fruits only when there is a friend.
    /// </summary>
    static ProfileInfo ProfileOfFriend(PresentModel model) => new()
    {
        FriendStatus = FriendStatus.Friend,
        UserInfo = new()
        {
            Mycode = model.Friend.MyCode,
            Nickname = model.Friend.Nickname,
            FruitBadgeId = model.Friend.BadgeId,
            AvorinInfos = { new AvorinInfo { ThumbUrl = model.Friend.ThumbUrl1 }, new AvorinInfo { ThumbUrl = model.Friend.ThumbUrl2 } },
        },
    };
}
