/*
 * Each frame clears finished effects and then clones a new one at each point where a touch has
 * ended. The slots of the array set the limit: null means free, and a tap that finds no free slot
 * is dropped.
 */
namespace Varnel.Ostrel;

/// <summary>Shows an effect wherever a finger lifts, a few at a time.</summary>
public sealed class TapEffectEmitter : Component
{
    readonly Animator?[] current = new Animator?[3];
    Animator? effectPrefab;

    /// <summary>The developer's menu switches the effect off, for clean pictures.</summary>
    public static bool IsEmit { get; set; } = true;

    public void SetTemplate(Node effect) => effectPrefab = effect.Get<Animator>();

    public void Emit(Vector2 position)
    {
        var free = Array.IndexOf(current, null);
        if (effectPrefab == null || free < 0) return;

        var effect = effectPrefab.Clone(Node);
        effect.Node.WorldPosition = new(position, 0);
        effect.Node.Active = true;
        current[free] = effect;
    }

    public void CheckFinish()
    {
        // An effect gives up its slot when its animation has run through or it is no longer live.
        for (var i = 0; i < current.Length; i++)
            if (current[i] is { } effect && (effect.Live() == null || effect.Now().Progress >= 1))
            {
                effect.Node.Destroy();
                current[i] = null;
            }
    }

    protected override void OnUpdate()
    {
        // Comes first, so that a slot freed now can serve a tap of the same frame.
        CheckFinish();
        foreach (var touch in Touches.Now)
            if (IsEmit && touch.Phase == Phase.Ended) Emit(touch.Point);
    }
}
