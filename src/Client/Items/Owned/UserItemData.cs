namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto.Master;

/// <summary>The outcome of one change of the owned items. One that was rejected has no master record.</summary>
public sealed class UserItemData(ClientItemMst? master = null, int amount = 0, bool isNew = false)
{
    public ClientItemMst? Master => master;
    public int Amount => amount;

    /// <summary>Whether the player got something never held before.</summary>
    public bool IsNew { get; set; } = isNew;
}
