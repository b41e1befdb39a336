namespace Desktop;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.Room;
using Varnel.Ostrel.Server.World;
using Varnel.Ostrel.Visit;

/// <summary>Words that lead to a certain neighbour, who is named as in <c>content/world/neighbours</c>.</summary>
static class VisitWords
{
    /// <summary>The name may be followed by "ripe", or by how much water the tree is to have.</summary>
    [Word("visit")]
    static void Visit(Drive drive, string rest)
    {
        var words = rest.Split(' ');
        var mycode = "";
        drive.AsPlayer(call =>
        {
            var host = Neighbours.Named(call, words[0]);
            mycode = call.Describe(host).Mycode;
            if (words is not [_, var state]) return;

            var tree = call.Edit<TreeState>(host);
            tree.Waterers.Clear();
            tree.Harvesters.Clear();
            tree.Water = state == "ripe" ? 0 : int.Parse(state);
            tree.FruitUntil = state == "ripe" ? call.Now + Time.Day : 0;
        });
        new VisitHandler(drive.Provider).MycodeVisit(mycode, visitTime: 0, VisitType.Random);
    }

    /// <summary>Opens the neighbour's fruit book as an exchange would. A toast tells which fruit is picked.</summary>
    [Word("fruitbook")]
    static void FruitBook(Drive drive, string rest)
    {
        var app = drive.Provider;
        var partner = new ProfileInfo { FriendStatus = FriendStatus.Friend };
        drive.AsPlayer(call => partner.UserInfo = call.Describe(Neighbours.Named(call, rest)));
        new FruitCollectionHandler(app, app.Asset)
            .OpenOtherSelectMode(partner, [], fruit => app.Service.Header.AddToast($"picked {fruit}"));
    }
}
