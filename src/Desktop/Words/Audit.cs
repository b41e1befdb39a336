namespace Desktop;

using System.Text;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Server.Money;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Checks that a program which was killed has lost and doubled nothing; <c>scripts/kill-test</c> uses it.</summary>
static class Audit
{
    /// <summary>
    /// Fails unless the player is the same as when this data folder was last audited, their ledger up to that moment still comes to
    /// the same, and it adds up. From here on each reply of the server renews that record. Before "enter" it begins as soon as the
    /// game knows who plays here, so that an account which was only just made isn't lost either.
    /// </summary>
    [Word("audit")]
    static void Begin(Drive drive, string rest)
    {
        var file = Path.Combine(Files.Data, "audit");
        bool isChecked = false, wasBusy = true;
        Follow();
        drive.Phone.Stepped += Follow;

        void Follow()
        {
            if (!drive.Game.HasServer || ApplicationManager.Provider?.UserModel.Account.Mycode is null or "") return;

            if (!isChecked) drive.AsPlayer(call => Check(drive, call, file));
            isChecked = true;
            if (wasBusy) drive.AsPlayer(call => Disk.Replace(file, Encoding.UTF8.GetBytes(Record(drive, call)), flush: false));
            wasBusy = drive.Phone.IsBusy;
        }
    }

    static void Check(Drive drive, Call call, string file)
    {
        if (File.Exists(file)) CheckRecord(drive, call, File.ReadAllText(file));
        CheckSums(call);
        CheckOrders(call);
    }

    /// <summary>The player's code, their last entry, and a checksum of what the ledger came to with it.</summary>
    static string Record(Drive drive, Call call, string? last = null)
    {
        var ledger = Ledger(call).Where(row => row.Owner == call.Me).ToList();
        last ??= ledger.Select(row => row.Entry).Max(StringComparer.Ordinal) ?? "";
        var sums = ledger.Where(row => string.CompareOrdinal(row.Entry, last) <= 0)
            .GroupBy(row => row.ItemId, (item, same) => $"{item} {same.Sum(row => row.Count)}").Order(StringComparer.Ordinal);
        return $"{drive.Provider.UserModel.Account.Mycode} {last} {Crc.Of(Encoding.UTF8.GetBytes(string.Join('\n', sums))):x8}";
    }

    static void CheckRecord(Drive drive, Call call, string before)
    {
        var now = Record(drive, call, last: before.Split(' ')[1]);
        if (now != before) throw new InvalidOperationException($"Player, last entry and checksum were {before}, but are {now}");
    }

    /// <summary>Neighbours keep no ledger.</summary>
    static void CheckSums(Call call)
    {
        var owned = call.All<OwnedItem>().Select(item => (item.Owner, ItemId: item.Id, Count: (long)item.Stock))
            .Concat(call.All<Wallet>().Select(wallet => (wallet.Owner, ItemId: Wallet.VoziId, Count: wallet.Vozi)))
            .Concat(call.All<Wallet>().Select(wallet => (wallet.Owner, ItemId: Wallet.ZoridoId, Count: wallet.Zorido)));
        var booked = Ledger(call).Select(row => (row.Owner, row.ItemId, Count: -row.Count));
        var rows = owned.Concat(booked).Where(row => Neighbours.CharacterOf(call, row.Owner) == null);
        foreach (var goods in rows.GroupBy(row => (row.Owner, row.ItemId), row => row.Count))
        {
            if (goods.Sum() is not 0 and var surplus)
                throw new InvalidOperationException($"Player {goods.Key.Owner} has {surplus} more of {goods.Key.ItemId} than the ledger says");
        }
    }

    /// <summary>All entries, before them the opening balances under an empty id.</summary>
    static IEnumerable<(long Owner, string Entry, string ItemId, long Count)> Ledger(Call call) =>
        call.All<OpeningBalance>().SelectMany(balance => balance.Sums, (balance, sum) => (balance.Owner, "", sum.Key, sum.Value))
            .Concat(call.All<HistoryEntry>().Select(entry => (entry.Owner, entry.Id, entry.ItemId, (long)entry.Count)));

    /// <summary>An order that the store has closed is credited once; one that is still open at most once.</summary>
    static void CheckOrders(Call call)
    {
        var credits = Charge.Credited(call).ToLookup(charge => charge.OrderId);
        foreach (var order in PlatformStore.PaidBy(call, Charges.BuyerOf(call)))
        {
            var count = credits[order.Id].Count();
            if (count > 1 || count == 0 && order.IsConfirmed)
                throw new InvalidOperationException($"The order {order.Id} for {order.Product} was credited {count} times");
        }
    }
}
