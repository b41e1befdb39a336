/*
 * Holds the loop points that SoundWaiter.SetLoopPoints files by their FileName.
 */
namespace Varnel.Ostrel;

public sealed class LoopPoints : Thing
{
    [FromTemplate] public List<LoopPoint> points = [];
}
