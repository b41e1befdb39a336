namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>An entry of a list that can be filtered and sorted.</summary>
public interface ISortingItem
{
    /// <summary>Without one, an entry is never listed.</summary>
    ClientItemMst? Master { get; }

    /// <summary>None in lists of what needn't be owned.</summary>
    UserItem? Item { get; }

    bool IsLocked { get; }
    bool IsFavorite { get; }
}
