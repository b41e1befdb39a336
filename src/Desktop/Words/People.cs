namespace Desktop;

using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Friends;
using Varnel.Ostrel.Server.People;

/// <summary>Words about the neighbours.</summary>
static class People
{
    [Word("friends", Reloads = true)]
    static void Friends(Drive drive, string rest) => drive.AsPlayer(call =>
    {
        var count = int.Parse(rest);
        Neighbours.Befriend(call, count);
        if (Friendships.All(call).Count() < count)
            throw new InvalidOperationException("There aren't so many neighbours: say 'fresh crowd' first");
    });

    /// <summary>Opens a list of friends as another feature would. What that feature would be told is shown as a toast.</summary>
    [Word("people")]
    static void OpenList(Drive drive, string rest)
    {
        var app = drive.Provider;
        var relations = new UserRelationService(SceneType.Pot, app, app.Sound, visitProfileData: null);
        relations.VisitTreeFriendObservable.Subscribe(visit => app.Service.Header.AddToast($"visit {visit.TreeId}"));
        relations.Friend.OpenNoteObservable.Subscribe(fruit => app.Service.Header.AddToast($"notes {fruit}"));
        switch (rest.Split(' '))
        {
            case ["pick"]: relations.Friend.OpenSelect(friend => app.Service.Header.AddToast($"picked {friend.Nickname}")); break;
            case ["tree", .. var treeIds]: relations.Friend.Open(treeIds); break;
            default: throw new ArgumentException("Say 'people pick' or 'people tree ID ...'");
        }
    }
}
