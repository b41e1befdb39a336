namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;

static class ClipPreloading
{
    /// <summary>Loads the clips that these avatars' personalities play for these types, each once.</summary>
    public static Task PreloadAsync(this AnimationWaiter waiter, IEnumerable<DressupAvorin> avorins, AnimationType[] types) => Task.WhenAll(
        avorins.SelectMany(avorin => avorin.GetAnimationPaths(types)).Distinct()
            .Select(path => waiter.LoadAsync(path, "").FirstOrDefaultAsync()));
}
