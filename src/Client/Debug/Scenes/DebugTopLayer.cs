/*
 * Fills a scrolling list with one button for each key, labelled with the key itself, and ignores
 * going back.
 */
namespace Varnel.Ostrel.Develop;

/// <summary>A button for each test scene.</summary>
[Screen(SubLayerType.DebugTop, LayerType.Back)]
public sealed class DebugTopLayer : AbstractSubLayer
{
    [FromTemplate] ButtonList scrollRect = null!;

    public override bool IgnoreBack => true;

    public void Setup(IEnumerable<string> keys, Action<string>? onClick) => scrollRect.Fill(keys, key => key, onClick);
}
