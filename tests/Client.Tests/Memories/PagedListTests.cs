/*
 * Fills three long lists with made-up rows, scrolls them with the wheel and reads the visible
 * texts to see how they page. The local function Page takes one layer through the whole cycle:
 * first page, wheel to the end, request for more, second page, wheel again, close. The history
 * layer is then opened once more to see where a list stands after its tab has changed. Everything
 * runs on one phone, so Page closes its layer before the next one opens.
 */
namespace Client.Tests.Memories;

using System.Numerics;
using Client.Tests.Framework;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Memories;
using Varnel.Ostrel.Reactions;

/// <summary>Lists that are longer than any in the game's own world.</summary>
public sealed class PagedListTests
{
    const int PageSize = 50;

    static readonly Vector2 Middle = new(375, 600);

    [Fact]
    public async Task Tags_fans_and_history_ask_for_a_page_at_their_end_and_go_on_from_there()
    {
        using var game = await Play.InRoomAsync();
        var phone = game.Phone;

        var tags = phone.Result(game.App.LayerHandler.OpenAsync<PhotoTagListLayer>());
        Page(tags, "tag", tags.MoreObservable, count => tags.UpdateSource(
            [.. Names("tag", count).Select(name => new TagInfo { Name = name, Type = MemoriesTagType.MemoriesTagOfficial })]));

        var fans = phone.Result(game.App.LayerHandler.OpenAsync<AlbumReactionListLayer>());
        var reactions = new ReactionList();
        // The total of 100 is announced up front, twice what the first page delivers.
        reactions.InitCounts([(ReactionType.Star, 2 * PageSize)]);
        fans.Setup(reactions);
        // For a count of 50 the second argument is 0 and for 100 it is 50, while the names start
        // from 1 both times.
        Page(fans, "fan", fans.MoreSubject.AsUnitObservable(), count => fans.AddData(
            ReactionType.Star, count - PageSize, Names("fan", count).Select(name => new PeloraNoteReactionUserData(User(name))), count));

        var history = phone.Result(game.App.LayerHandler.OpenAsync<AlbumReactionHistoryLayer>());
        Page(history, "giver", history.MoreObservable, count => history.UpdateList([.. Names("giver", count).Select(Row)]));

        var other = phone.Result(game.App.LayerHandler.OpenAsync<AlbumReactionHistoryLayer>());
        // Subscribed before the giver rows are set, so rows that an early category event puts in
        // are replaced by them. Only the tap below should bring the own rows to the screen.
        using var tabs = other.CategoryObservable.Subscribe(_ => other.UpdateList([.. Names("own", PageSize).Select(Row)]));
        phone.Run(1);
        other.UpdateList([.. Names("giver", PageSize).Select(Row)]);
        WheelToEnd();
        phone.Tap("送った");
        phone.Run(1);
        // The old tab stood at its end. Seeing own1 proves that the new one starts at the top and
        // didn't inherit the position.
        Assert.Contains("own1", phone.Texts());

        void Page(AbstractSubLayer layer, string prefix, Observable<Unit> more, Action<int> show)
        {
            var asked = 0;
            using var asking = more.Subscribe(_ => asked++);
            show(PageSize);
            phone.Run(1);
            WheelToEnd();
            Assert.NotEqual(0, asked);

            show(2 * PageSize);
            phone.Run(1);
            // Row 50 was the last one before the update. It must still be visible afterwards, or
            // the list has jumped away from where the player was reading.
            Assert.Contains($"{prefix}{PageSize}", phone.Texts());
            WheelToEnd();
            Assert.Contains($"{prefix}{2 * PageSize}", phone.Texts());
            layer.Close();
            phone.Run(1);
        }

        void WheelToEnd()
        {
            phone.Wheel(-400, Middle);
            phone.Run(2);
        }
    }

    static IEnumerable<string> Names(string prefix, int count) => Enumerable.Range(1, count).Select(number => $"{prefix}{number}");

    static ReactionUserInfo User(string name) => new() { Mycode = name, Nickname = name };

    static AlbumReactionHistoryData Row(string name) =>
        new(new() { UserInfo = User(name) }, AlbumReactionCategory.MyPhoto, IsMyReaction: false);
}
