/*
 * Takes a purchase from its charge number to its goods. TakeNumber stores a Charge with the terms
 * of the moment, and Redeem checks the store's receipt against it before Credit hands everything
 * out. RedeemAbandoned reaches the same Credit from the store's own list of paid orders, and
 * Restore moves a pass without crediting again. Two records keep an order from being credited
 * twice: the Redemption under the order's id, shared by all players, and the Answer in the
 * player's Charge. Both are written in Credit, so every new way to credit must go through it.
 */
namespace Varnel.Ostrel.Server.Money;

using System.Security.Cryptography;
using System.Text;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Billing;
using Varnel.Ostrel.Proto.MonthTotalBonus;
using Varnel.Ostrel.Proto.Platform;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.World;

/// <summary>The road of a purchase: a charge number, then the store's receipt for it, which is credited once.</summary>
public static class Charges
{
    /// <summary>After these the client keeps the payment and tries again: it may still be good, or be somebody else's.</summary>
    public const int NotPaidYet = 4001, OtherBuyer = 4002, WrongNumber = 4003;

    /// <summary>After these the client closes the payment for good.</summary>
    public const int Forged = 9000, Replayed = 9001;

    const string OverLimitCode = "3001";

    /// <summary>
    /// Refusals come back as ErrorInfo without a charge number, except the monthly limit, which is
    /// thrown under its own code. Nothing is stored until all checks have passed.
    /// </summary>
    public static TakeChargeNoRes TakeNumber(Call call, TakeChargeNoReq request)
    {
        var limits = call.Rules.Of<MoneyRules>().MonthLimits;
        if (request.AgeType < 1 || request.AgeType > limits.Length) return Declined("年齢を確認できませんでした。");
        if (Ware.Find(call, request.ProductId) is not { } ware) return Declined("存在しない商品です");
        if (ware.Obstacle is { } obstacle) return Declined(obstacle);
        if (!ware.Keeps(request.Permit)) return Declined(Ware.NotOnSale);

        // Purchases on hold count as spent, or several deferred ones could together pass the
        // limit. With a limit of 5000, 3000 credited and 1000 on hold, a price of 1000 still
        // passes and 1001 is refused. Tier 1 reads limits[0], and a limit of 0 skips the check.
        var onHold = Charge.OnHold(call).Sum(charge => charge.Price);
        if (limits[request.AgeType - 1] is > 0 and var limit && MonthBonus.Total(call) + onHold + ware.Price > limit)
            throw new Refusal("今月の課金上限に達しています", OverLimitCode);

        // Price, goods and free Vozi are kept as they are now, because Credit may run much later,
        // when the ware has changed. The goods are cloned so that the charge shares no objects
        // with the ware.
        var taken = call.Edit<Charge>(call.Me, call.NewId());
        taken.Product = ware.Id;
        taken.Price = ware.Price;
        taken.AgeTier = request.AgeType;
        taken.Goods = [.. ware.Goods.Select(goods => goods.Clone())];
        taken.FreeVozi = ware.FreeVozi;
        taken.TakenAt = call.Now;
        return new TakeChargeNoRes { ChargeNoStr = taken.Id };

        static TakeChargeNoRes Declined(string text) => new() { ErrorInfo = new ErrorInfo { ErrorCode = 1, ErrorMsg = text } };
    }

    /// <summary>
    /// The order of the checks decides what the client does with its payment: the 4000s let it try
    /// again, the 9000s end it.
    /// </summary>
    public static StartChargeRes Redeem(Call call, StartChargeReq request)
    {
        if (PlatformStore.Verify(call, request.PurchaseReceipt) is not { } receipt) return Failed(Forged);
        if (receipt.Buyer != BuyerOf(call)) return Failed(OtherBuyer);
        if (receipt.Pending) return Failed(NotPaidYet);

        var charge = call.Find<Charge>(call.Me, request.ChargeNoStr);
        if (charge is null || charge.Product != request.ProductId || charge.Product != receipt.ProductId) return Failed(WrongNumber);
        // A repeated request for an order that this charge already holds gets its stored answer
        // again. This must precede the Redemption check, which would otherwise call the player's
        // own retry a replay.
        if (charge.OrderId == receipt.OrderId) return Describe(call, charge);
        if (call.Find<Redemption>(0, receipt.OrderId) is not null) return Failed(Replayed);
        if (charge.Answer is not null || Ware.Find(call, charge.Product) is not { } ware) return Failed(WrongNumber);

        return Describe(call, Credit(call, call.Edit(charge), ware, receipt));
    }

    /// <summary>
    /// Credits the player's paid orders whose receipts won't come any more. A device gives an order up after five tries, forgets it
    /// after a week, and may be lost.
    /// </summary>
    public static void RedeemAbandoned(Call call)
    {
        // Confirmed orders are credited at once; the others get a day in which the client can
        // still redeem them itself.
        var overdue = call.Now - Time.Day;
        foreach (var order in PlatformStore.PaidBy(call, BuyerOf(call)).Where(order => order.IsConfirmed || order.PaidAt <= overdue))
        {
            if (call.Find<Redemption>(0, order.Id) is not null || Ware.Find(call, order.Product) is not { } ware) continue;

            // Orders carry no charge number, so the match is the latest uncredited charge for the
            // product taken no later than the payment. If two were taken at the same moment, the
            // one on hold wins, as true sorts above false.
            var charge = call.All<Charge>(call.Me)
                .Where(charge => charge.Answer is null && charge.Product == order.Product && charge.TakenAt <= order.PaidAt)
                .MaxBy(charge => (charge.TakenAt, charge.IsOnHold));
            if (charge is not null) Credit(call, call.Edit(charge), ware, PlatformStore.ReceiptOf(call, order));
        }
    }

    /// <summary>
    /// Unknown, credited or already held charges are passed over, so a repeated notice doesn't run
    /// the ware's OnHold hook twice.
    /// </summary>
    public static void Hold(Call call, string number)
    {
        if (call.Find<Charge>(call.Me, number) is not { IsOnHold: false, Answer: null } charge) return;

        call.Edit(charge).IsOnHold = true;
        Ware.Find(call, charge.Product)?.OnHold?.Invoke();
    }

    /// <summary>Moves a running pass to the caller, if it was bought on the caller's device. Its Vozi aren't given again.</summary>
    public static StartChargeRes Restore(Call call, SubscriptionRestoreReq request)
    {
        if (PlatformStore.Verify(call, request.PurchaseReceipt) is not { } receipt) return Failed(Forged);
        // The device is compared here, not the buyer, since the pass may have been bought by
        // another player on it.
        if (call.Find<StoreOrder>(0, receipt.OrderId)?.Customer != request.DeviceId) return Failed(OtherBuyer);
        if (receipt.ProductId != request.ProductId || receipt.ExpireTime <= call.Now) return Failed(WrongNumber);
        if (call.Find<Redemption>(0, receipt.OrderId) is not { } redemption) return Failed(NotPaidYet);

        // The former holder's pass ends only if this receipt covers all of it; a later Until
        // stays. If the caller is the holder, Extend puts the time back right after.
        if (call.Find<Pass>(redemption.Holder, receipt.ProductId) is { } former && former.Until <= receipt.ExpireTime)
            call.Edit(former).Until = 0;
        call.Edit(redemption).Holder = call.Me;
        Pass.Extend(call, receipt);
        return new StartChargeRes
        {
            Success = true,
            VoziInfo = new VoziInfo { CurrentAmount = call.Get<Wallet>(call.Me).Vozi },
            SubscriptionInfo = Pass.Describe(call),
        };
    }

    /// <summary>The id under which the client has the store note the player's orders.</summary>
    public static string BuyerOf(Call call) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(call.Get<AccountState>(call.Me).Uid + PlatformStoreTerms.Package)));

    /// <summary>
    /// Expects a verified, paid receipt and a charge without Answer; it checks neither.
    /// </summary>
    static Charge Credit(Call call, Charge charge, Ware ware, Receipt receipt)
    {
        call.Edit<Redemption>(0, receipt.OrderId).Holder = call.Me;
        var source = ware.Source.Detail == "" ? ware.Source with { Detail = ware.Name } : ware.Source;
        var freeVozi = charge.FreeVozi ?? ware.FreeVozi;
        call.GiveBoughtVozi(ware.PaidVozi, freeVozi, source);
        var goods = call.Give(call.Me, charge.Goods, source).ToLookup(reward => call.Item(reward.ItemId).IsTicket());
        // Total counts only charges with an Answer, so it must be read before this one gets its
        // own. From 900, a price of 200 gives 1100 and opens a step at 1000.
        var before = MonthBonus.Total(call);
        var answer = new StartChargeRes
        {
            Success = true,
            ChargeNoStr = charge.Id,
            VoziInfo = new VoziInfo { PaidAdd = ware.PaidVozi, FreeAdd = freeVozi },
            TicketItems = { Added(goods[true], BonusItemType.BonusItemNone) },
            AddItems = { Added(goods[false], BonusItemType.BonusItemNone) },
            BonusItems = { Added(call.Give(call.Me, ware.SecondHelping, source), BonusItemType.SecondHelping) },
            ChangedInfo = new ChangedProgressInfo
            {
                MaxAmount = MonthBonus.Steps(call).MaxAmount,
                BeforeMonthTotaAmount = before,
                AfterMonthTotalAmount = before + charge.Price,
            },
        };
        answer.BonusItems.AddRange(Added(MonthBonus.GiveOpened(call, answer.ChangedInfo), BonusItemType.MonthTotalBonus));
        if (ware.PassDays > 0)
        {
            Pass.Extend(call, receipt);
            // Left empty as a mark that a pass was bought; Describe fills it with the current
            // state for each reply.
            answer.SubscriptionInfo = new SubscriptionInfo();
        }

        charge.OrderId = receipt.OrderId;
        charge.CreditedAt = call.Now;
        charge.Answer = answer;
        // The hook and the invitation come after Answer and CreditedAt are set, so that month
        // totals read there include this purchase.
        ware.OnSold?.Invoke(charge);
        Vips.Invite(call);
        return charge;
    }

    /// <summary>The first answer, with the balance, the pass and the pictures' addresses as they are now.</summary>
    static StartChargeRes Describe(Call call, Charge charge)
    {
        // Works on a copy, so the current balance and pass don't get into the stored answer.
        var answer = new StartChargeRes(charge.Answer) { BonusInfoList = { MonthBonus.Steps(call).BonusInfoList } };
        answer.VoziInfo.CurrentAmount = call.Get<Wallet>(call.Me).Vozi;
        if (answer.SubscriptionInfo is not null) answer.SubscriptionInfo = Pass.Describe(call);
        return answer;
    }

    static bool IsTicket(this Proto.Master.ClientItemMst item) =>
        item.Category == ItemCategory.GachaTicket || item.Type is ItemType.ExclusiveTicket or ItemType.BreachTicket;

    static IEnumerable<AddedItemInfo> Added(IEnumerable<Reward> rewards, BonusItemType type) =>
        rewards.Select(reward => new AddedItemInfo { ItemId = reward.ItemId, ItemCount = reward.Qty, Type = type });

    static StartChargeRes Failed(int status) =>
        new() { Status = status, ErrorInfo = new ErrorInfo { ErrorCode = status, ErrorMsg = "購入を確認できませんでした。" } };
}
