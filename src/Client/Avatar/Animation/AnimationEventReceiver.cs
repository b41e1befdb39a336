namespace Varnel.Ostrel.Avatar;

/// <summary>Lies beside a screen's animator and reports the texts of its clips' "Invoke" events.</summary>
public sealed class AnimationEventReceiver : Component
{
    public event Action<string>? OnReceive;

    public void Invoke(string param) => OnReceive?.Invoke(param);
}
