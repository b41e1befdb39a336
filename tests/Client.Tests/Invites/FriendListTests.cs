/*
 * Checks the friend list with two players and then with none. Taps on a name and on a row's button
 * must reach the right callback with that row's Mycode, and a second Setup on the same list must
 * clear the old rows.
 */
namespace Client.Tests.Invites;

using Client.Tests.Framework;
using Engine;
using Varnel.Ostrel.Invites;
using Varnel.Ostrel.Proto;

public sealed class FriendListTests
{
    [Fact]
    public void Each_row_chooses_or_visits_its_own_player_and_an_empty_list_says_so()
    {
        using var phone = Headless.Start();
        var canvas = new Box("canvas").Add<Canvas>().Node;
        var list = phone.Result(Bundle.Builtin.LoadAsync<Node>("UI/UserInvite/UserInviteFriendList"))!
            .Clone(canvas).Get<UserInviteFriendList>()!;
        List<string> chosen = [], visited = [];
        UserInfo[] users = [new() { Mycode = "A", Nickname = "もも" }, new() { Mycode = "B", Nickname = "そら" }];

        list.Setup(users, chosen.Add, visited.Add);
        phone.Run(0.5);
        phone.Tap("もも");
        phone.Run(1);
        // The second actionButton belongs to B, while the name tapped before belongs to A, so
        // mixed-up rows or callbacks would show.
        phone.Tap("actionButton#2");
        phone.Run(1);

        Assert.Equal(["A"], chosen);
        Assert.Equal(["B"], visited);
        Assert.Null(phone.Find("まだだれもいません"));

        list.Setup([], chosen.Add, visited.Add);
        phone.Run(0.5);

        Assert.Null(phone.Find("もも"));
        Assert.NotNull(phone.Find("まだだれもいません"));
    }
}
