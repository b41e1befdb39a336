namespace Varnel.Ostrel;

/// <summary>Tints its own picture by its state.</summary>
public sealed class Q7ColorToggle : Q7Toggle
{
    [FromTemplate] Color onColor = Color.White;
    [FromTemplate] Color offColor = Color.White;

    protected override void Show()
    {
        base.Show();
        if (Node?.Get<Image>() is { } image) image.Color = On ? onColor : offColor;
    }
}
