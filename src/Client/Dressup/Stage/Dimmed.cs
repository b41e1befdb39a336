namespace Varnel.Ostrel.Dressup;

/// <summary>Gives its drawable another colour while the light is off. The alpha is left to whoever fades it.</summary>
public sealed class Dimmed : Component
{
    [FromTemplate] Color lit = Color.White;
    [FromTemplate] Color dark = new Rgba(0x42, 0x31, 0x5B);

    IDisposable? following;

    protected override void OnEnable() => following = Node.Above<ILightSource>()?.IsLightOn.Subscribe(SwitchLight);

    protected override void OnDisable() => following?.Dispose();

    void SwitchLight(bool isOn)
    {
        var drawable = Node.Get<Drawable>()!;
        drawable.Color = (isOn ? lit : dark) with { A = drawable.Color.A };
    }
}
