/*
 * Checks ticket counts that change as the clock passes their ends. TimeUtility is static, so each
 * test starts it afresh at Now and resets it again before the phone is disposed. Phone.Run moves
 * time on, and the tests then read the counts and the Dirty flag, which shows whether the model
 * wants fresh data.
 */
namespace Client.Tests.User;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

public sealed class TicketTests : IDisposable
{
    const long Now = 1_800_000_000_000;

    readonly Headless phone = Headless.Start();

    public TicketTests()
    {
        TimeUtility.Reset();
        TimeUtility.UpdateServerTime(Now);
    }

    public void Dispose()
    {
        TimeUtility.Reset();
        phone.Dispose();
    }

    [Fact]
    public void Draw_tickets_end_one_after_another_and_new_ones_stay()
    {
        var tickets = new UserLootTicketModel();
        // Gives the total, the milliseconds from Now to the nearest end (0 if there is none) and
        // Dirty.
        string Look() =>
            $"{tickets.Total.CurrentValue} {(tickets.ExpireAt.CurrentValue == 0 ? 0 : tickets.ExpireAt.CurrentValue - Now)} "
            + $"{tickets.Dirty}";
        tickets.Update([]);
        Assert.Equal("0 0 True", Look());

        // The ticket that ended 1 ms ago isn't counted. Of the other two the nearest end is 1000,
        // although it comes last in the list.
        tickets.Update([new(ItemRarity.Normal, Now - 1), new(ItemRarity.Rare, Now + 5000), new(ItemRarity.Normal, Now + 1000)]);
        Assert.Equal("2 1000 False", Look());
        // Added tickets have no end: the total goes from 2 to 5 and the nearest end stays at 1000.
        tickets.Add(3);
        Assert.Equal("5 1000 True", Look());
        phone.Run(2.1);
        TimeUtility.Update();
        Assert.Equal("4 5000 True", Look());
        // After 6.1 seconds both dated tickets are gone, 5 - 1 - 1, and the three added ones
        // remain.
        phone.Run(4);
        TimeUtility.Update();
        Assert.Equal("3 0 True", Look());
    }

    [Fact]
    public void Tickets_for_what_is_sold_out_are_counted_by_their_ends()
    {
        var tickets = new UserBreachTicketModel();
        var count = tickets.GetCountProperty();
        ((int? Count, long End)[] Stacks, int Total)[] replies =
            [([(2, 1), (3, 2)], 5), ([(1, 1), (3, 2)], 4), ([(3, 2)], 4), ([(null, 1)], 3)];
        // A reply replaces only the stacks whose ends it names. The third leaves out end 1, whose
        // single ticket still counts: 1 + 3 = 4. The fourth names end 1 without a ticket, which
        // empties it and leaves 3.
        foreach (var (list, total) in replies)
        {
            tickets.Update(new Varnel.Ostrel.Proto.Gacha.BreachTicketInfo
            {
                ShopEndTime = Now + 500,
                BreachTicketInfoList =
                {
                    list.Select(stack => new SoldOutBreachTicketInfo
                    {
                        Ticket = stack.Count is { } held ? new ItemIdAndQuantity { Quantity = held } : null,
                        ExpireTime = stack.End,
                    }),
                },
            });
            Assert.Equal(total, count.CurrentValue);
        }

        Assert.True(tickets.CanBuyTicket);
        Assert.False(tickets.Dirty);
        // 600 ms take the clock past the shop's end at Now + 500.
        phone.Run(0.6);
        Assert.False(tickets.CanBuyTicket);
        Assert.True(tickets.Dirty);
    }
}
