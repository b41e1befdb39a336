namespace Varnel.Ostrel.Room;

/// <summary>A watering effect that plays by itself: its first objects until their animation ends, then others in their place.</summary>
public sealed class WateringEffectComponent : Component
{
    [FromTemplate] Node[] normalList = [];
    [FromTemplate] Node[] afterList = [];

    protected override void OnCreate() => PlayAsync().Forget(Gone);

    async Task PlayAsync()
    {
        var current = Array.ConvertAll(normalList, template => template.Clone(Node));
        if (current.Select(effect => effect.Get<Animator>()).FirstOrDefault(found => found is not null) is not { } animator) return;

        await Wait.Until(() => animator.Now().Progress >= 1, Gone);
        foreach (var effect in current) effect.Destroy();
        foreach (var template in afterList) template.Clone(Node);
    }
}
