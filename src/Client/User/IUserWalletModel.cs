namespace Varnel.Ostrel;

using Varnel.Ostrel.Events;
using Varnel.Ostrel.Gacha;

/// <summary>The player's currencies and tickets. After a call that changes them, whoever made it loads them again.</summary>
public interface IUserWalletModel
{
    /// <summary>The server may know other amounts.</summary>
    bool CurrencyDirty { get; }
    bool TicketDirty { get; }

    ReadOnlyReactiveProperty<ChangedVoziInfo> ChangedVoziInfo { get; }
    ReadOnlyReactiveProperty<long> PaidZorido { get; }
    ReadOnlyReactiveProperty<long> FreeZorido { get; }
    ReadOnlyReactiveProperty<long> TotalZorido { get; }

    IUserLootTicketModel LootTicket { get; }
    IUserEventTicketModel EventTicket { get; }
    IUserExclusiveTicketModel ExclusiveTicket { get; }
    IUserBreachTicketModel BreachTicket { get; }

    /// <summary>Ends normally also after a failure, which leaves everything as it was.</summary>
    Task LoadBalanceAsync(Action<GrpcClientException>? onError = null);

    /// <inheritdoc cref="LoadBalanceAsync"/>
    Task LoadTicketAsync(
        Action<GrpcClientException>? onError = null, NetworkErrorNotifyRule notifyRule = NetworkErrorNotifyRule.OpenTiming);

    /// <summary>Loads the tickets again if the last load has failed.</summary>
    Task RetryTicketsAsync();

    /// <summary>Loads the tickets if they may have changed. False after a failure: what is counted can't be listed then.</summary>
    Task<bool> RefreshTicketAsync();

    void AddCurrency(long vozi, long zorido);
}
