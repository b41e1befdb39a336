namespace Varnel.Ostrel.Friends;

/// <summary>Lies on a visit button. It shows what can be done at the tree there, and turns pale once that is done.</summary>
public sealed class CareButton : Component
{
    [FromTemplate] Label text = null!;
    [FromTemplate] Node canHarvest = null!;
    [FromTemplate] Node canWater = null!;
    [FromTemplate] Sprite openSprite = null!;
    [FromTemplate] Sprite doneSprite = null!;
    [FromTemplate] Color doneColor;

    public Q7Button Button => Node.Get<Q7Button>()!;

    public void Show(CareInfo care)
    {
        canHarvest.Active = care.Harvestable;
        canWater.Active = care.CanWatered;
        Node.Get<Image>()!.Sprite = care.TakenCare ? doneSprite : openSprite;
        text.Color = care.TakenCare ? doneColor : Color.White;
    }
}
