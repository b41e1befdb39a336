namespace Varnel.Ostrel.Presents;

using Varnel.Ostrel.Proto.Master;

/// <summary>One item of a gift or an offer.</summary>
/// <param name="UsableMaxCount">How many the player can spare.</param>
/// <param name="OwnCount">Null for somebody else's item.</param>
public sealed record PresentItemInfo(ClientItemMst Master, int Count, int UsableMaxCount = 0, int? OwnCount = null)
{
    public const int MinCount = 1;

    public string Id => Master.Id;
}
