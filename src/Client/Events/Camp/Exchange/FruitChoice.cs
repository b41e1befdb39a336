namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;

/// <summary>The chosen fruit, and what it makes.</summary>
/// <param name="NeedAmount">Fruit for one ticket.</param>
/// <param name="RemainCount">Tickets that can still be made today.</param>
public sealed record FruitChoice(IReadOnlyList<SelectedItemInfo> Items, int NeedAmount, int RemainCount)
{
    public int Total => Items.Sum(item => item.SelectAmount);
    public int Tickets => NeedAmount == 0 ? 0 : Total / NeedAmount;

    /// <summary>What the player has to change; null if the choice can be exchanged.</summary>
    public string? Obstacle =>
        RemainCount == 0 ? "本日の交換上限に達しました"
        : Items.Count == 0 ? "木の実を選択してください"
        : Surplus > 0 ? $"本日の交換上限に達しているので{Fruit(Surplus)}減らしてください"
        : Total < NeedAmount ? $"木の実を{Fruit(NeedAmount - Total)}増やしてください"
        : Rest != 0 ? $"木の実を{Fruit(NeedAmount - Rest)}増やすか{Fruit(Rest)}減らしてください"
        : null;

    int Surplus => Total - NeedAmount * RemainCount;
    int Rest => Total - Tickets * NeedAmount;

    public static string Fruit(int count) => ItemCategory.PelorinFruit.ToDetailCountString(count);
}
