namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Every gain and loss of items and currencies goes through here.</summary>
public sealed partial class Call
{
    const string WrongCount = "数を確認してください。";

    /// <summary>An item's master record; a refusal when there is none.</summary>
    public ClientItemMst Item(string id) => Content.Items.GetValueOrDefault(id) ?? throw new Refusal("アイテムが見つかりませんでした。");

    /// <summary>How many copies of an item the acting player has.</summary>
    public int StockOf(string itemId) => Get<OwnedItem>(Me, itemId).Stock;

    /// <summary>Credits goods and returns exactly what the reply has to list, since the client adds that to its own counts.</summary>
    public List<Reward> Give(long player, IEnumerable<Reward> rewards, Source source)
    {
        var given = rewards.GroupBy(reward => reward.ItemId, (id, same) => new Reward { ItemId = id, Qty = same.Sum(reward => reward.Qty) })
            .Where(reward => reward.Qty > 0).ToList();
        foreach (var reward in given) Give(player, reward.ItemId, reward.Qty, source);
        return given;
    }

    /// <summary>Credits the Vozi of a purchase. Paid ones are kept apart from bonus ones.</summary>
    public void GiveBoughtVozi(int paid, int free, Source source)
    {
        if (paid + free == 0) return;

        var wallet = Edit<Wallet>(Me);
        wallet.PaidVozi += paid;
        wallet.FreeVozi += free;
        Record(Me, Wallet.VoziId, paid + free, source);
    }

    public void Take(long player, IEnumerable<Reward> goods, Source source)
    {
        var rows = goods.ToList();
        // Counts below zero could make up for others in the sum.
        if (rows.Exists(reward => reward.Qty < 1)) throw new Refusal(WrongCount);
        foreach (var taken in rows.GroupBy(reward => reward.ItemId, (id, same) => (Id: id, Count: same.Sum(reward => reward.Qty))))
        {
            Take(player, taken.Id, taken.Count, source);
        }
    }

    public void Take(long player, string itemId, int count, Source source)
    {
        if (count < 1) throw new Refusal(WrongCount);
        if (Wallet.IsCurrency(itemId))
        {
            Spend(player, itemId, count, source);
            return;
        }

        if ((source.LeavesUsed ? Spare(player, itemId) : Get<OwnedItem>(player, itemId).Stock) < count)
            throw new Refusal("アイテムの数が足りません。");

        var item = Edit<OwnedItem>(player, itemId);
        item.Stock -= count;
        item.Ends.RemoveRange(0, Math.Min(count, item.Ends.Count));
        Record(player, itemId, -count, source);
        if (item.Stock > 0) return;

        foreach (var kind in Hooks.Of<IGoodsKind>()) kind.UsedUp(As(player), itemId);
    }

    /// <summary>Pays a price, which must be the one that the player was shown.</summary>
    public void Pay(string currency, int price, int shown, Source source)
    {
        if (price != shown) throw new Refusal("価格が変わりました。\nもう一度お確かめください。");
        if (price > 0) Spend(Me, currency, price, source);
    }

    void Give(long player, string itemId, int count, Source source)
    {
        if (Wallet.IsCurrency(itemId))
        {
            Edit<Wallet>(player).Add(itemId, count);
            Record(player, itemId, count, source);
            return;
        }

        var master = Item(itemId);
        var isNew = Find<OwnedItem>(player, itemId) is null;
        var item = Edit<OwnedItem>(player, itemId);
        item.Stock += count;
        if (isNew) item.CreatedAt = item.UpdatedAt = Now;
        else if (source.IsNews && master.Category != ItemCategory.PelorinFruit) item.UpdatedAt = Now;

        Record(player, itemId, count, source);
        foreach (var kind in Hooks.Of<IGoodsKind>()) kind.Gained(As(player), master, count);
    }

    /// <summary>One copy always stays.</summary>
    int Spare(long player, string itemId) =>
        Get<OwnedItem>(player, itemId).Stock - Hooks.Of<IGoodsKind>().Select(kind => kind.Kept(As(player), itemId)).Append(1).Max();

    void Spend(long player, string currency, int amount, Source source)
    {
        var wallet = Edit<Wallet>(player);
        if (wallet.AmountOf(currency) < amount) throw new Refusal($"{(currency == Wallet.VoziId ? "zu" : "ziv")}が足りません。");
        wallet.Add(currency, -amount);
        Record(player, currency, -amount, source);
    }

    /// <summary>Nobody reads a neighbour's history, which would soon be most of the store.</summary>
    void Record(long player, string itemId, int count, Source source)
    {
        if (Find<People.Neighbour>(player) is not null) return;

        OpeningBalance.Renew(this, player);
        var entry = Edit<HistoryEntry>(player, NewId());
        entry.ItemId = itemId;
        entry.Count = count;
        entry.At = Now;
        entry.Source = source;
    }
}
