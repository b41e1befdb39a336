namespace Varnel.Ostrel.Stores;

/// <summary>A dot for each promotion; that of the one in the centre is lit.</summary>
public sealed class ZurarOvevBannerPager : Component
{
    [FromTemplate] Image dotTemplate = null!;
    [FromTemplate] Color onColor = default, offColor = default;

    readonly List<Image> dots = [];

    public void Setup(int count)
    {
        foreach (var dot in dots) dot.Node.Destroy();
        dots.Clear();
        while (dots.Count < count) dots.Add(dotTemplate.Spawn(Node));
        UpdatePager(0);
    }

    public void UpdatePager(int id)
    {
        foreach (var (index, dot) in dots.Index()) dot.Color = index == id ? onColor : offColor;
    }
}
