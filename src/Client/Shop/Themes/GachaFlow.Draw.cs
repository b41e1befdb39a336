namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

// From the draw button to the results and back.
partial class GachaFlow
{
    async Task OnLotteryGacha(int gachaId)
    {
        if (Find(gachaId) is not { } draw) return;

        Shop.Guide?.GuideLottery();
        if (await AskAsync(draw) is { } payment) Shop.Start(() => DrawAsync(draw, payment));
    }

    /// <summary>Draws as often as the player likes, and then returns to the theme.</summary>
    async Task DrawAsync(Draw draw, Payment payment)
    {
        var undoStoreId = Shop.UndoStoreId;
        if (!await DrawOnceAsync(draw, payment)) return;

        if (Model.IsTutorial)
        {
            await KeepOneAsync(draw);
            return;
        }

        while (await Shop.Results.AskAsync(StoreType.Gacha, canRepeat: true)) payment = await DrawAgainAsync(draw) ?? payment;

        await Shop.Results.LeaveAsync(ReturnAsync, resumesMusic: payment.Ticket is not null);

        async Task ReturnAsync()
        {
            await OpenAsync(draw.ThemeId, LootBoxStatusType.Normal, draw.Gacha.GachaId, undoStoreId, isReturn: true);
            await Shop.Memory.ShowTimerAsync();
        }
    }

    /// <summary>Null if nothing was drawn.</summary>
    async Task<Payment?> DrawAgainAsync(Draw last)
    {
        // The price may have changed with the last draw.
        await Model.Gacha.LoadDetailAsync(last.ThemeId).WaitAsync(Gone);
        return Find(last.Gacha.GachaId) is { } draw && await AskAsync(draw) is { } payment && await DrawOnceAsync(draw, payment)
            ? payment
            : null;
    }

    /// <summary>The tutorial's draw is repeated until the player keeps it, which leads out of the shop.</summary>
    async Task KeepOneAsync(Draw draw)
    {
        var isKept = false;
        while (!isKept)
        {
            if (await Shop.Results.AskAsync(StoreType.Gacha, canRepeat: false)) isKept = await ConfirmTutorialGachaAsync();
            else await DrawOnceAsync(draw, new(TurnType.Multi));
        }

        SceneHandler.LoadScene(SceneType.Tutorial);
    }

    async Task<bool> ConfirmTutorialGachaAsync()
    {
        var isConfirmed = false;
        var popup = await OpenAsync<LootboxTutorialConfirmPopupLayer>();
        popup.Setup(Model.Gacha.TutorialGachaResult, Master.Item.GetOrDefault, () =>
        {
            isConfirmed = true;
            popup.Close();
        });
        await popup.WaitClosingAsync(Gone);
        if (!isConfirmed) return false;

        await Shop.Guide!.GuideAfter();
        return await Model.Gacha.ConfirmTutorialGachaResultAsync().WaitAsync(Gone);
    }

    /// <summary>Asks how to pay; null if the player doesn't draw.</summary>
    async Task<Payment?> AskAsync(Draw draw)
    {
        if (await OpenOnceAsync<LootboxConfirmLayer>() is not { } confirm) return null;

        Payment? payment = null;
        Shop.Headers.StayAbove(confirm);
        confirm.OpenWebObservable.Subscribe(page => Service.ItemDetail.OpenWebViewPopup(page, url: "")).AddTo(confirm);
        confirm.Setup(
            draw.Detail.Currency(), draw.Detail.Name, draw.Gacha, UserModel.Wallet.LootTicket.Total,
            draw.Detail.ExclusiveTicketId, Model.IsTutorial, onSelect: turns => payment = new(turns),
            onSelectTicket: () => OpenLootboxTicketChoicePopup(rarity =>
            {
                payment = new(TurnType.Single, rarity);
                confirm.Close();
            }).Forget(Gone));
        await confirm.WaitClosingAsync(Gone);

        // The back key closes the sheet below the choice of a ticket, which can still be made.
        if (LayerHandler.Find<LootboxTicketChoicePopupLayer>() is { } choice) await choice.WaitClosingAsync(Gone);
        return payment;
    }

    async Task OpenLootboxTicketChoicePopup(Action<ItemRarity> onSelect)
    {
        // Tickets that came with an earlier draw are counted, but their rarities aren't known yet.
        if (!await UserModel.Wallet.RefreshTicketAsync().WaitAsync(Gone)) return;

        (await OpenOnceAsync<LootboxTicketChoicePopupLayer>())?.Setup([.. UserModel.Wallet.LootTicket.AllList], onSelect);
    }

    /// <summary>False if nothing was drawn: the player has too little, or the server has refused.</summary>
    async Task<bool> DrawOnceAsync(Draw draw, Payment payment)
    {
        var currency = draw.Detail.Currency();
        if (payment.Ticket is null && BalanceFor(draw) < GachaModel.PriceOf(draw.Gacha, payment.Turns))
        {
            await OpenShortageDialog(currency);
            return false;
        }

        var takesTicket = payment.Ticket is not null || currency == CurrencyType.Ticket;
        return await Shop.Results.DrawAsync(currency == CurrencyType.Zorido ? AnimType.Zorido : AnimType.Vozi, () => payment.Ticket switch
        {
            { } rarity => Model.Gacha.LotteryByTicketAsync(draw.Gacha, rarity),
            null when takesTicket => Model.Gacha.LotteryByExclusiveTicketAsync(draw.Gacha, payment.Turns),
            null => Model.Gacha.LotteryAsync(draw.Gacha, currency, payment.Turns),
        }, jumpResumesMusic: takesTicket);
    }

    long BalanceFor(Draw draw) => draw.Detail.Currency() switch
    {
        CurrencyType.Ticket => UserModel.Wallet.ExclusiveTicket.GetCountProperty(draw.Detail.ExclusiveTicketId).CurrentValue,
        _ when Model.IsTutorial => long.MaxValue,
        CurrencyType.Vozi => UserModel.Wallet.ChangedVoziInfo.CurrentValue.TotalVozi,
        _ => UserModel.Wallet.TotalZorido.CurrentValue,
    };

    /// <summary>Null for what can't be drawn.</summary>
    Draw? Find(int gachaId) => Model.Gacha.CurrentDetail is { } detail && detail.FindGacha(gachaId) is { } gacha
        && detail.Currency() != CurrencyType.None ? new(Model.Gacha.CurrentThemeId, detail, gacha) : null;

    /// <summary>A gacha as it stood when the player chose it.</summary>
    sealed record Draw(int ThemeId, ThemeDetailReply Detail, DetailInfo Gacha);

    /// <param name="Ticket">The gacha ticket that pays; null for the theme's own currency.</param>
    sealed record Payment(TurnType Turns, ItemRarity? Ticket = null);
}
