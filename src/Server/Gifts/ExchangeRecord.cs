namespace Varnel.Ostrel.Server.Gifts;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>One exchange between two friends; it belongs to the world. While it is open, it holds what they have offered.</summary>
public sealed class ExchangeRecord : Document
{
    static readonly (GiftboxExchangeStatus, GiftboxExchangeStatus)[] mirrors =
    [
        (GiftboxExchangeStatus.Proposed, GiftboxExchangeStatus.Received),
        (GiftboxExchangeStatus.Accepted, GiftboxExchangeStatus.Answered),
        (GiftboxExchangeStatus.RejectedBySelf, GiftboxExchangeStatus.RejectedByPeer),
        (GiftboxExchangeStatus.CancelledBySelf, GiftboxExchangeStatus.CancelledByPeer),
    ];

    public Side Proposer { get; set; } = new();
    public Side Partner { get; set; } = new();

    /// <summary>As the proposer sees it.</summary>
    public GiftboxExchangeStatus Status { get; set; }

    /// <summary>When an open one lapses, and a finished one is forgotten.</summary>
    public long Until { get; set; }

    public bool IsOpen() => Status < GiftboxExchangeStatus.Executed;

    public bool Involves(long player) => Proposer.Player == player || Partner.Player == player;

    public Side SideOf(long player) => Proposer.Player == player ? Proposer : Partner;

    public Side PeerOf(long player) => Proposer.Player == player ? Partner : Proposer;

    public GiftboxExchangeStatus StatusFor(long player) => Proposer.Player == player ? Status : Mirror(Status);

    public void SetStatusFor(long player, GiftboxExchangeStatus status) => Status = Proposer.Player == player ? status : Mirror(status);

    static GiftboxExchangeStatus Mirror(GiftboxExchangeStatus status)
    {
        foreach (var (one, other) in mirrors)
        {
            if (status == one) return other;
            if (status == other) return one;
        }
        return status;
    }

    public sealed class Side
    {
        public long Player { get; set; }
        public List<Reward> Goods { get; set; } = [];
        public int Paid { get; set; }

        /// <summary>So many of them were Vozi that the player had bought.</summary>
        public int PaidFromBought { get; set; }
    }
}
