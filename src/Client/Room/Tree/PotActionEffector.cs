namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Proto;

/// <summary>Shows the effects of tree actions on a room item. A new effect replaces the last one of its kind.</summary>
public sealed class PotActionEffector(string layerName, Node wateringEffectTemplate, SoundHandler sound) : IDisposable
{
    const string TreeZoridoEffectPath = "Effect/wataringzoridoEFF", BonusGetEffectPath = "Effect/LotteryticketEffect";

    Node? zoridoEffectTemplate, bonusGetEffectTemplate;
    Node? wateringEffect, zoridoEffect, bonusGetEffect;

    public async Task LoadAssetAsync()
    {
        zoridoEffectTemplate ??= await Bundle.Builtin.LoadAsync<Node>(TreeZoridoEffectPath);
        bonusGetEffectTemplate ??= await Bundle.Builtin.LoadAsync<Node>(BonusGetEffectPath);
    }

    /// <param name="template">An event's own effect, in place of the usual one.</param>
    public void ShowWateringEffect(IPotObject parent, Node? template = null)
    {
        (parent as TreeObject)?.Drink();
        var effect = Replace(ref wateringEffect, template ?? wateringEffectTemplate, parent);
        if (effect.Get<Animator>() is { } animator) animator.Trigger("watering");
        else if (effect.Get<WateringEffectComponent>() is null) effect.Destroy();
    }

    public void ShowZoridoEffect(IPotObject parent) => Replace(ref zoridoEffect, zoridoEffectTemplate, parent);

    public void ShowBonusEffect(IPotObject parent)
    {
        Replace(ref bonusGetEffect, bonusGetEffectTemplate, parent);
        sound.PlaySystemSe(SeType.GetBonus.ToName());
    }

    public void Dispose()
    {
        wateringEffect?.Destroy();
        zoridoEffect?.Destroy();
        bonusGetEffect?.Destroy();
    }

    Node Replace(ref Node? shown, Node? template, IPotObject parent)
    {
        shown?.Destroy();
        shown = (template ?? throw new InvalidOperationException("The effects haven't been loaded")).Clone(parent.Node);
        shown.Scale = Vector3.One / parent.Node.Scale;

        // The bed, one order above the tree, stands before its trunk.
        IsometricProjection.SetOrderInLayerInChildren(shown, layerName, parent.SortOrder + (parent.ItemType == ItemType.Tree ? 2 : 1));
        return shown;
    }
}
