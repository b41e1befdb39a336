namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto.Loginbonus;

/// <summary>The boards that are stamped each day. A board with items in its <c>cell_item_id</c> is still to be shown.</summary>
public interface IUserLoginBonusModel
{
    /// <summary>The boards by id, in the order in which to show them.</summary>
    IReadOnlyDictionary<string, LogboInfoV2> LoginBonuses { get; }

    /// <summary>Asks the server when a new stamp may be due, and tells whether a board is to be shown.</summary>
    Task<bool> FetchAsync();

    /// <summary>What the boards have brought lately, the newest first; nothing if the call fails.</summary>
    Task<IReadOnlyList<RewardRecordMonthList>> LoadHistoryAsync();

    /// <summary>The board's rewards come from an earlier run: the owned items hold them already.</summary>
    bool IsRestored(string loginBonusId);

    /// <summary>The board has been shown.</summary>
    void ClearRewards(string loginBonusId);
}
