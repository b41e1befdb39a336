/*
 * Fades the layer in for 0.5 seconds, holds it for 1.5 and fades it out for 0.5, one after
 * another.
 */
namespace Varnel.Ostrel;

/// <summary>A picture that comes, stays and goes.</summary>
public sealed class SplashLayer : AbstractSubLayer
{
    public async Task Run()
    {
        await Fade(0, 1, 0.5);
        await Wait.Seconds(1.5, Gone);
        await Fade(1, 0, 0.5);
    }

    async Task Fade(float from, float to, double time)
    {
        Alpha = from;
        await Tween.Value(this, from, to, time, alpha => Alpha = alpha);
    }
}
