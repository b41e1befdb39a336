namespace Client.Tests.User;

using Client.Tests.Items;
using Client.Tests.Net;
using Google.Protobuf;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>A new player who has just signed in.</summary>
public abstract class PlayerTests : IDisposable
{
    protected const string Bed = "1043-1-007-P", Bath = "1043-1-005-P", Toilet = "1043-1-006-P", Tree = "1043-1-008-P",
        Perfume = "1033-1-009-CP";

    readonly Online online;
    readonly SynchronizationContext? loop;

    protected PlayerTests(params IMessage[] tables)
    {
        online = new([Items(), .. tables]);
        loop = SynchronizationContext.Current;
        Online.Join();
        Online.Await(Online.Master.LoadAllAsync(true));
        Online.Log.Clear();
    }

    private protected Online Online
    {
        get
        {
            // A test begins in the runner's context. The runner would wait for ever for a reply that is posted there after the last step.
            if (SynchronizationContext.Current is Xunit.Sdk.AsyncTestSyncContext) SynchronizationContext.SetSynchronizationContext(loop);
            return online;
        }
    }

    private protected UserModel User => Online.User;

    public void Dispose() => Online.Dispose();

    /// <summary>Something that happens to the player on the server.</summary>
    private protected void Happen(Action<Call> what) => Online.Server.World.Act((long)User.Account.Mid, what);

    private protected static ClientItemMstReply Items()
    {
        var items = ItemTable.All;
        items.ItemList.Add(
        [
            new ClientItemMst { Id = Bed, Category = ItemCategory.Pot, Type = ItemType.Bed },
            new ClientItemMst { Id = Tree, Category = ItemCategory.Pot, Type = ItemType.Tree },
            new ClientItemMst { Id = Perfume, Category = ItemCategory.PelorinPerfume, Type = ItemType.Perfume },
            new ClientItemMst { Id = "1121-1-001-TK", Name = "ツアーポイント", Type = ItemType.EventBivarsTourPoint },
        ]);
        return items;
    }
}
