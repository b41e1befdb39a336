namespace Engine;

/// <summary>Finds what is on the screen, as a player would.</summary>
public static class Sight
{
    static Rect Display => new(0, 0, Screen.Width, Screen.Height);

    /// <summary>
    /// All that has this name, is a box copied from it or shows this text, the topmost first. A space stands for a new line, "~part"
    /// for any text that contains the part, and "name#2" for the second one in reading order among those that a finger reaches.
    /// </summary>
    public static IEnumerable<Sighting> Of(string what)
    {
        if (what.LastIndexOf('#') is > 0 and var mark && int.TryParse(what[(mark + 1)..], out var number))
        {
            var all = Of(what[..mark]).ToList();
            var reached = all.FindAll(one => one.TouchPoint() != null);
            return (reached.Count > 0 ? reached : all)
                .OrderByDescending(one => MathF.Round(one.Area.Top / 8)).ThenBy(one => one.Area.Left).Skip(number - 1).Take(1);
        }
        var copy = $"{what}(Clone)";
        return what.StartsWith('~')
            ? Of(node => TextOf(node)?.Contains(what[1..]) == true)
            : Of(node => node.Name == what || node is Box && node.Name == copy || TextOf(node) == what);
    }

    public static List<Sighting> Of(Func<Node, bool> wanted)
    {
        var found = new List<Sighting>();
        Stage.Look();
        for (var i = Stage.Overlays.Count - 1; i >= 0; i--) OnCanvas(Stage.Overlays[i].Node, Display, wanted, found);
        if (Camera.Main is { } camera)
            foreach (var root in Scenes.All) InWorld(root, camera, wanted, found);
        return found;
    }

    /// <summary>Buttons that a player sees and can tap, although nobody listens to them.</summary>
    public static IEnumerable<Node> DeadButtons() =>
        from seen in Of(static node => node.Get<Button>() is { On: true, Interactable: true, Heard: false })
        where Hits.At(seen.Area.Center)?.Node.Above<Widget>()?.Node == seen.Node
        where seen.Node.Below<Drawable>().Any(static drawable => drawable is { On: true, Color.A: > 0 })
        select seen.Node;

    public static string? TextOf(Node node) => node.Get<Label>() is { On: true } label ? label.Text.Replace('\n', ' ') : null;

    static bool IsShown(Node node) => node.Running && node.Get<Group>() is not { On: true, Alpha: <= 0 };

    static void OnCanvas(Node node, Rect visible, Func<Node, bool> wanted, List<Sighting> found)
    {
        if (!IsShown(node)) return;

        var inside = node.Get<Mask>() is { On: true } mask ? visible.Intersect(AreaOf(mask.Box)) : visible;
        if (inside.IsEmpty) return;

        for (var i = node.OwnChildren.Count - 1; i >= 0; i--) OnCanvas(node.OwnChildren[i], inside, wanted, found);
        if (node is Box box && wanted(node)) Add(node, AreaOf(box), visible, inWorld: false, found);
    }

    static void InWorld(Node node, Camera camera, Func<Node, bool> wanted, List<Sighting> found)
    {
        if (!IsShown(node) || node.Get<Canvas>() is { Kind: not CanvasKind.World }) return;

        for (var i = node.OwnChildren.Count - 1; i >= 0; i--) InWorld(node.OwnChildren[i], camera, wanted, found);
        if (!wanted(node)) return;

        var areas = node.Below<Drawable>()
            .Where(drawable => drawable.On && !camera.Hides.Contains(drawable.Node.Layer) && !drawable.Reach.IsEmpty)
            .Select(drawable => drawable.Reach.Transform(drawable.Place.Flat)).ToList();
        var largest = node.Below<Component>().OfType<ITapArea>().MaxBy(one => one.TapArea.Width * one.TapArea.Height);
        if (areas.Count > 0 && largest != null) areas = [largest.TapArea];

        var bounds = new Bounds();
        foreach (var area in areas) bounds.Add([camera.ToScreen(new(area.Min, 0)), camera.ToScreen(new(area.Max, 0))]);
        if (!bounds.Rect.IsEmpty) Add(node, bounds.Rect, Display, inWorld: true, found);
    }

    static void Add(Node node, Rect area, Rect visible, bool inWorld, List<Sighting> found)
    {
        var seen = area.Intersect(visible);
        if (!seen.IsEmpty) found.Add(new(node, seen, Whole: (area.Size - seen.Size).Length() < 1, inWorld));
    }

    /// <summary>A box without extent, which only holds others, counts as a dot.</summary>
    static Rect AreaOf(Box box)
    {
        Vector2 a = box.Corner(0).Flat(), b = box.Corner(2).Flat();
        var min = Vector2.Min(a, b);
        return Rect.Between(min, Vector2.Max(Vector2.Max(a, b), min + new Vector2(0.5f)));
    }
}
