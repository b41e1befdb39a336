namespace Varnel.Ostrel;

/// <summary>Shows one of two sprites on the image beside it.</summary>
public sealed class BoolSpriteChanger : Component
{
    [FromTemplate] bool current;
    [FromTemplate] Sprite? trueSprite = null, falseSprite = null;

    public bool Current
    {
        get => current;
        set
        {
            current = value;
            if (Node.Get<Image>() is { } image) image.Sprite = value ? trueSprite : falseSprite;
        }
    }

    protected override void OnEnable() => Current = current;
}
