namespace Varnel.Ostrel.Gacha;

/// <summary>Asks where to try items on. The chosen action closes it, or leaves the scene.</summary>
[Screen(SubLayerType.LootboxTryOnSelectLayer, LayerType.Middle, LayerStyle.Sheet)]
public sealed class LootboxTryOnSelectLayer : AbstractSubLayer
{
    [FromTemplate] Q7Button btnModel = null!;
    [FromTemplate] Q7Button btnNestaval = null!;
    [FromTemplate] Q7Button btnFashion = null!;

    /// <summary>Only the choices that have an action are shown.</summary>
    public void Setup(Action? onTapModel, Action? onTapNestaval, Action? onTapFashion)
    {
        Offer(btnModel, onTapModel);
        Offer(btnNestaval, onTapNestaval);
        Offer(btnFashion, onTapFashion);
    }

    void Offer(Q7Button button, Action? action)
    {
        button.Node.Active = action != null;
        button.Clicked.Clear();
        button.Clicked.Subscribe(_ => action?.Invoke()).AddTo(this);
    }
}
