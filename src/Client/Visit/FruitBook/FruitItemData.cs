namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Proto.Master;

/// <summary>One tree in somebody's fruit book, with how many of its fruit and badge they have.</summary>
public readonly record struct FruitItemData(TreeMasterItem Tree, int HavingFruitAmount, int BadgeAmount, bool IsMyCollection)
{
    public bool HasBadge => BadgeAmount > 0;
    public bool CanCreateBadge => !HasBadge && HavingFruitAmount >= Tree.NeedFruit;

    /// <summary>How many more fruit the badge takes.</summary>
    public int LackingFruit => Math.Max(0, Tree.NeedFruit - HavingFruitAmount);

    public string Number => $"No.{Tree.Number:000}";
}
