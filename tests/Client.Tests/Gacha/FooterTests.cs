/*
 * Checks that the lootbox footer shows one draw button at most, whichever of its two setters is
 * called last. SetButtonStatus and SetExclusiveTicketGuideButton both decide over the same
 * buttons, so either could undo the other's choice. One footer goes through the cases in turn,
 * which also shows that nothing is left over from the case before.
 */
namespace Client.Tests.Gacha;

using Client.Tests.Framework;
using Varnel.Ostrel;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Shop;

public sealed class FooterTests
{
    static readonly string[] DrawButtons = ["lotteryButton", "trialLotteryButton", "lockedButton", "exclusiveTicketGuideButton"];

    [Fact]
    public async Task A_theme_with_its_own_ticket_shows_one_way_to_draw_whichever_news_comes_last()
    {
        using var game = await Play.InRoomAsync();
        var footer = game.Phone.Result(game.App.LayerHandler.OpenAsync<LootboxFooterLayer>());
        (LootBoxStatusType Status, bool IsLocked, bool LacksTicket, string Shown)[] cases =
        [
            (LootBoxStatusType.Normal, true, false, "lockedButton"),
            (LootBoxStatusType.Normal, true, true, "lockedButton"),
            (LootBoxStatusType.Normal, false, true, "exclusiveTicketGuideButton"),
            (LootBoxStatusType.Normal, false, false, "lotteryButton"),
            (LootBoxStatusType.Trial, false, false, "trialLotteryButton"),
            (LootBoxStatusType.Closed, false, true, ""),
        ];
        foreach (var (status, isLocked, lacksTicket, shown) in cases)
        {
            footer.SetButtonStatus(status, isLocked);
            footer.SetExclusiveTicketGuideButton("1101-1-001-TK", lacksTicket, isFinished: status == LootBoxStatusType.Closed);
            Assert.Equal(shown, Shown());

            // Repeats the status so that it is now the last news; a setter that forgot the missing
            // ticket would bring lotteryButton back.
            footer.SetButtonStatus(status, isLocked);
            Assert.Equal(shown, Shown());
        }

        // Two buttons at once would give two names and fail the comparison, while other buttons of
        // the footer are dropped.
        string Shown() => string.Join(' ', footer.Node.Below<Q7Button>().Select(button => button.Name).Intersect(DrawButtons));
    }
}
