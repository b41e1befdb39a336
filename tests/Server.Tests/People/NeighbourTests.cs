/*
 * Tests the neighbours who fill a world: who they are, how they look, how they are kept up to date
 * and what they do over time. Most checks read their state inside the world through World.Act,
 * with a joined player as the one who acts. Some tests start the world with TestWorld.Built,
 * because they compare pictures, clothes or words from the content. Signing in is the step after
 * which missing neighbours and outdated words are expected to be set right.
 */
namespace Varnel.Ostrel.Server.Tests.People;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Memories;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Player;
using Varnel.Ostrel.Server.Room;

public sealed class NeighbourTests
{
    /// <summary>
    /// Checks the number of neighbours and that names and portraits tell them apart. The numeric
    /// value of Population is itself the expected number.
    /// </summary>
    [Theory]
    [InlineData(Population.Town, 0)]
    [InlineData(Population.Crowd, 150)]
    public async Task Neighbours_move_in_once_and_each_is_somebody(Population population, int friends)
    {
        await using var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = population });
        var player = await world.JoinAsync();
        // The restart comes before the count, so neighbours who moved in a second time would show
        // up as too many.
        await world.RestartAsync();
        player = await world.SignInAsync(player.SignIn.Uid);
        await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty());

        var users = world.Server.World.Act(player.Id, call => Neighbours.All(call).Select(one => call.Describe(one.Owner)).ToList());

        Assert.Equal((int)population, users.Count);
        Assert.Distinct(users.Select(user => user.Nickname));
        // Pairs of avatar names have to differ only in the smaller population. In the crowd they
        // may repeat, while nicknames may not.
        if (population == Population.Town)
            Assert.Distinct(users.Select(user => string.Join(' ', user.AvorinInfos.Select(avatar => avatar.Name))));
        Assert.Equal(friends, users.Count(user => user.IsFriend));
        Assert.All(users.SelectMany(user => user.AvorinInfos), avatar => Assert.Contains("/art/", avatar.ThumbUrl));
        // The two avatars of one neighbour must not share a portrait.
        Assert.All(users, user => Assert.NotEqual(user.AvorinInfos[0].ThumbUrl, user.AvorinInfos[1].ThumbUrl));
    }

    /// <summary>
    /// Puts outdated words into every neighbour and expects the next sign-in to bring back those of
    /// the content.
    /// </summary>
    [Fact]
    public async Task Neighbours_who_moved_in_long_ago_speak_as_the_present_content_has_it()
    {
        await using var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = Population.Town });
        var player = await world.JoinAsync();
        var before = Words();
        world.Server.World.Act(player.Id, call =>
        {
            // The list is read to its end before the edits begin, since they change the same
            // records.
            foreach (var one in Neighbours.All(call).ToList()) call.Edit(one).Character.Voice = new Voice { Gifts = { "はじめまして" } };
            call.Edit<ProfileState>(Neighbours.Named(call, "hinata")).Introduction = "きのう始めました！";
        });

        await world.SignInAsync(player.SignIn.Uid);

        Assert.Equal(before, Words());

        // Pairs each introduction with its voice in the order of Neighbours.All. The comparison
        // before and after depends on that order staying the same.
        List<(string, Voice)> Words() => world.Server.World.Act(player.Id, call =>
            Neighbours.All(call).Select(one => (call.Get<ProfileState>(one.Owner).Introduction, one.Character.Voice)).ToList());
    }

    /// <summary>
    /// Deletes one neighbour to stand for a character that the world has not met yet, then signs in
    /// and looks for the same name.
    /// </summary>
    [Fact]
    public async Task A_character_who_is_new_to_the_game_moves_into_an_old_world()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        var name = world.Server.World.Act(player.Id, call =>
        {
            AlbumSeeds.Plant(call);
            // Only a neighbour with an album in the content will do, because the newcomer is later
            // expected to have photos.
            var last = Neighbours.All(call).Last(one => call.Content.Find<NeighbourAlbum>(one.Character.Name) is not null);
            call.Delete(last);
            return last.Character.Name;
        });

        await world.SignInAsync(player.SignIn.Uid);

        var (likes, photos) = world.Server.World.Act(player.Id, call =>
        {
            var newcomer = Neighbours.Named(call, name);
            return (call.Get<LikeState>(newcomer).Total, Albums.Of(call, newcomer).Count);
        });
        // The newcomer must not arrive empty-handed: likes and photos have to be there from the
        // start.
        Assert.NotEqual(0, likes);
        Assert.NotEqual(0, photos);
    }

    /// <summary>
    /// Asks for as many neighbours as can be picked and compares their tempers with the whole enum.
    /// </summary>
    [Fact]
    public async Task There_is_one_of_every_temper_and_the_closed_one_never_comes_by()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty());

        var tempers = world.Server.World.Act(player.Id, call =>
            Neighbours.Pick(call, int.MaxValue).Select(one => Neighbours.CharacterOf(call, one)!.Temper).ToList());

        // Except leaves the tempers that nobody picked has, which must be Closed alone. The count
        // then shows that just one character is left out, so there is a single closed one and the
        // others are all picked.
        Assert.Equal([Temper.Closed], Enum.GetValues<Temper>().Except(tempers));
        Assert.Equal(world.Server.World.Content.Names<Character>().Count - 1, tempers.Count);
    }

    /// <summary>
    /// Looks at the trees at once, on each of the next five days and after 400 more, so that a long
    /// absence is covered as well as daily play.
    /// </summary>
    [Fact]
    public async Task On_any_day_some_trees_are_ripe_and_some_take_water()
    {
        await using var world = await TestWorld.StartAsync();
        var player = await world.JoinAsync();
        foreach (var days in new[] { 0, 1, 1, 1, 1, 1, 400 })
        {
            world.Server.World.Move(TimeSpan.FromDays(days));

            var trees =
                world.Server.World.Act(player.Id, call => Neighbours.All(call).Select(one => Trees.Describe(call, one.Owner)).ToList());

            Assert.Contains(trees, tree => tree.Waterable);
            Assert.Contains(trees, tree => tree.FruitsInfo is not null);
        }
        // Work that fails while time passes may only leave a line in the log, so the log is
        // searched too.
        Assert.DoesNotContain(world.Log, line => line.Contains("failed"));
    }

    /// <summary>
    /// Takes the same picture of each home in spring and 130 days later, then compares the two
    /// lists pair by pair. Zip matches them by position, so both must list the homes in the same
    /// order.
    /// </summary>
    [Fact]
    public async Task Rooms_and_clothes_follow_the_seasons_and_belong_to_whoever_uses_them()
    {
        await using var world = await TestWorld.StartAsync(options => TestWorld.Built(options) with { Population = Population.Town });
        var player = await world.JoinAsync();
        await new Home.HomeClient(player.Connection).GetMyHomeInfoAsync(new Empty());
        var spring = Look();

        world.Server.World.Move(TimeSpan.FromDays(130));
        var august = Look();

        // A few pairs keep their own clothes, since both would wear the same.
        Assert.InRange(spring.Count(home => home.Clothes.Any(id => id.StartsWith("2005-"))), 0, 3);
        Assert.InRange(august.Count(home => home.Clothes.Any(id => id.StartsWith("2007-"))), 0, 3);
        // Nobody may wear or show anything of which they own none.
        Assert.All(august, home => Assert.Equal([], home.Lacking));
        // The tree and the hair belong to the person and not to the season, so they stay.
        Assert.Equal(spring.Select(home => home.Tree), august.Select(home => home.Tree));
        Assert.Equal(spring.Select(home => home.Hair), august.Select(home => home.Hair));
        // More than three quarters of the rooms must have changed: of 40, at least 31.
        Assert.True(spring.Zip(august).Count(pair => pair.First.Room != pair.Second.Room) > spring.Count * 3 / 4);
        // Portraits must change exactly when clothes do. New clothes with an old portrait fail,
        // and so does a new portrait with the same clothes.
        Assert.All(spring.Zip(august), pair =>
            Assert.Equal(pair.First.Clothes.SequenceEqual(pair.Second.Clothes), pair.First.Portraits == pair.Second.Portraits));

        // Leaves out neighbours whose character has a name or days away, and compares the rest.
        List<(string Room, string Tree, string Hair, string[] Clothes, string Portraits, string[] Lacking)> Look() =>
            world.Server.World.Act(player.Id, call => Neighbours.All(call)
                .Where(one => one.Character is { Name: "", DaysAway: 0 }).Select(one =>
                {
                    var (room, outfits) = (call.Get<RoomLayout>(one.Owner), call.Get<Outfits>(one.Owner));
                    var goods = Equipment.GoodsOf(call, [outfits.First, outfits.Second], room).ConvertAll(goods => goods.ItemId);
                    Wearing[] worn = [outfits.First.Wearing, outfits.Second.Wearing];
                    // Room items are sorted, so a mere change of their order doesn't count as a
                    // new room. Clothes keep their order, first avatar before second, and the hair
                    // is that of the first avatar.
                    return (string.Join(' ', room.Items.Select(item => item.ItemId).Order()), room.ItemIn(ItemType.Tree), worn[0].FrontHair.Id,
                        worn.SelectMany(one => new[] { one.Onepiece.Id, one.Tops.Id, one.Shoes.Id }).ToArray(),
                        string.Join(' ', call.Get<ProfileState>(one.Owner).Portraits),
                        goods.Where(id => call.As(one.Owner).StockOf(id) == 0).ToArray());
                }).ToList());
    }

    /// <summary>
    /// Checks the content itself: no look may be without clothes in some season, and each
    /// combination that can be worn needs its picture.
    /// </summary>
    [Fact]
    public async Task Each_themes_looks_have_clothes_for_all_seasons_and_a_portrait_in_them()
    {
        await using var world = await TestWorld.StartAsync(TestWorld.Built);
        var rules = world.Server.World.Rules.Of<SeasonRules>();

        foreach (var look in world.Server.World.Content.Names<Coordinate>().Where(look => look.Contains('-')))
        {
            // A look's wardrobe is the look itself and whatever the rules name in its place. The
            // part of a name before the first hyphen is its theme, so "2005-" clothes suit a
            // season that lists "2005".
            string[] wardrobe = [look, .. rules.Instead.GetValueOrDefault(look, [])];
            Assert.All(rules.Seasons, season => Assert.Contains(wardrobe, clothes => season.Themes.Contains(clothes.Split('-')[0])));
        }

        var looks = rules.Instead.SelectMany(row => row.Value, (row, clothes) => $"looks/{row.Key}.{clothes}.png");
        // Pairs each avatar with the clothes at the same position in a wardrobe. A blank entry
        // means no clothes for that avatar, so no picture is asked for.
        var characters = world.Server.World.Content.All<Character>().SelectMany(who => who.Wardrobes.SelectMany(one =>
            who.Avatars.Zip(one.Clothes).Where(pair => pair.Second != "").Select(pair => $"looks/{pair.First.Look}.{pair.Second}.png")));

        Assert.All(looks.Concat(characters), look => Assert.Contains("/art/", world.Server.World.Content.Address(look)));
    }
}
