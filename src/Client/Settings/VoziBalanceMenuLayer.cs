/*
 * Writes the three amounts of one ChangedVoziInfo into labels. It subscribes to nothing, so a
 * balance that changes while the sheet is open needs another call of Show.
 */
namespace Varnel.Ostrel.Settings;

/// <summary>The player's Vozi: in all, bought and free.</summary>
[Screen(SubLayerType.VoziBalanceMenuLayer, LayerType.Front, LayerStyle.Sheet)]
public sealed class VoziBalanceMenuLayer : AbstractSubLayer
{
    [FromTemplate] Label balanceTotal = null!;
    [FromTemplate] Label balancePaid = null!;
    [FromTemplate] Label balanceFree = null!;

    public void Show(ChangedVoziInfo vozi)
    {
        balanceTotal.Text = $"{vozi.TotalVozi}";
        balancePaid.Text = $"{vozi.PaidVozi}";
        balanceFree.Text = $"{vozi.FreeVozi}";
    }
}
