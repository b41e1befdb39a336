namespace Desktop;

using Engine;
using R3;
using Varnel.Ostrel;
using Varnel.Ostrel.Presents;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Friends;
using Varnel.Ostrel.Server.Gifts;
using Varnel.Ostrel.Server.People;
using Varnel.Ostrel.Server.World;

/// <summary>Words for gifts, exchanges and the gift box.</summary>
static class GiftWords
{
    /// <summary>These neighbours, named as their files are, become the player's friends.</summary>
    [Word("befriend", Reloads = true)]
    static void Befriend(Drive drive, string names) => drive.AsPlayer(call =>
    {
        foreach (var name in names.Split(' ')) Friendships.Set(call, Neighbours.Named(call, name), FriendStatus.Friend);
    });

    /// <summary>This neighbour asks for the player's friendship.</summary>
    [Word("request")]
    static void Request(Drive drive, string name) => drive.AsPlayer(call => FriendRequests.Send(call.As(Neighbours.Named(call, name)), call.Me));

    /// <summary>This friend proposes an exchange.</summary>
    [Word("proposal")]
    static void Proposal(Drive drive, string name) =>
        drive.AsPlayer(call => call.Later(call.Now, new ExchangeProposal { Player = call.Me }, Neighbours.Named(call, name)));

    /// <summary>So many gifts of all kinds arrive from the neighbours.</summary>
    [Word("gifts")]
    static void Fill(Drive drive, string count) => drive.AsPlayer(call =>
    {
        var items = call.Content.Items.Values.Where(item => item.IsPresent).ToList();
        var neighbours = Neighbours.All(call).ToList();
        for (var i = 0; i < int.Parse(count); i++)
        {
            var sender = call.As(neighbours[i % neighbours.Count].Owner);
            Reward[] goods = [new() { ItemId = call.Random.Pick(items).Id, Qty = 1 + i % 3 }];
            GiftBox.Put(call, call.Me, goods, title: "", Neighbours.Say(sender, voice => voice.Gifts), sender.Me);
        }
    });

    /// <summary>Opens the detail of the open gift box's Nth gift, which no button leads to. What it reports shows as a toast.</summary>
    [Word("giftdetail")]
    static void Detail(Drive drive, string number) => drive.Finish(OpenDetailAsync(drive.Provider.LayerHandler, int.Parse(number)));

    static async Task OpenDetailAsync(LayerHandler layers, int number)
    {
        var box = layers.Find<GiftboxListLayer>() ?? throw new InvalidOperationException("The gift box isn't open");
        var gift = box.ListLayout.Source[number - 1];
        var detail = await layers.OpenAsync<GiftboxItemDetailPopup>();
        detail.Setup(gift.ItemMst!, gift.Info, isLocked: null);
        Observable.Merge(detail.NameCopied, detail.ProfileTapped, detail.Accepted.Select(_ => "accepted"))
            .Subscribe(text => ApplicationManager.Provider?.Service.Header.AddToast(text)).AddTo(detail);
    }
}
