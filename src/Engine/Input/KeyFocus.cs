namespace Engine;

/// <summary>
/// Lets the keyboard press what a finger reaches. Tab and the arrow keys move a frame from widget to widget, and Enter or Space press the
/// framed one, or the only one. There is no frame until such a key is pressed, and none after a touch.
/// </summary>
sealed class KeyFocus : Drawable
{
    /// <summary>How far the frame lies outside the widget.</summary>
    const float Margin = 7;

    /// <summary>What fills more of the screen is a backdrop.</summary>
    const float MostArea = 0.4f;

    /// <summary>The way sideways counts so much more than the way ahead.</summary>
    const float Aside = 3;

    static KeyFocus? current;

    /// <summary>From the engine's settings; without it the keyboard presses nothing.</summary>
    internal static Sprite? FrameSprite { get; set; }

    /// <summary>False for a key that means nothing here.</summary>
    public static bool Take(string key)
    {
        switch (key)
        {
            case "Tab" or "Shift+Tab": Step(backwards: key != "Tab"); break;
            case "Left": Go(-Vector2.UnitX); break;
            case "Right": Go(Vector2.UnitX); break;
            case "Up": Go(Vector2.UnitY); break;
            case "Down": Go(-Vector2.UnitY); break;
            case "Enter" or "Space": Press(); break;
            default: return false;
        }
        return true;
    }

    public static void Clear()
    {
        current.Live()?.Destroy();
        current = null;
    }

    internal override Rect Reach => Box.Rect.Shrink(new Insets(-Margin));

    internal override void Paint(IPainter painter, in Matrix3x2 at, float alpha) =>
        ImageMesh.Sliced(painter, at, Reach, FrameSprite!, new(Color.White.Fade(alpha)));

    /// <summary>Something may have come over the widget.</summary>
    protected override void OnLate()
    {
        if (!IsReached(Node)) Clear();
    }

    static void Step(bool backwards)
    {
        var all = Reachable();
        if (all.Count == 0) return;

        var now = all.FindIndex(seen => seen.Node == current.Live()?.Node);
        var next = now < 0 ? (backwards ? all.Count - 1 : 0) : (now + (backwards ? all.Count - 1 : 1)) % all.Count;
        Frame(all[next].Node);
    }

    /// <summary>To the nearest widget that way. There is none beyond the last.</summary>
    static void Go(Vector2 way)
    {
        var all = Reachable();
        if (all.Find(seen => seen.Node == current.Live()?.Node) is not { Node: not null } from)
        {
            Step(backwards: false);
            return;
        }

        var next = all.Where(seen => Vector2.Dot(seen.Area.Center - from.Area.Center, way) > 1)
            .OrderBy(seen => Distance(seen.Area.Center - from.Area.Center)).FirstOrDefault();
        if (next.Node is not null) Frame(next.Node);

        float Distance(Vector2 step)
        {
            var ahead = Vector2.Dot(step, way);
            return ahead + Aside * (step - ahead * way).Length();
        }
    }

    /// <summary>As a finger does, so that all that holds for a tap holds here.</summary>
    static void Press()
    {
        var wanted = current.Live()?.Node;
        var seen = Sight.Of(node => wanted is null ? node.Get<Widget>() is { On: true, TakesEnter: true } : node == wanted);
        if (wanted is null && Reachable() is [var only]) seen.Add(only);
        if (seen.Select(one => one.TouchPoint()).FirstOrDefault(point => point is not null) is { } spot) Touches.Tap(spot);
    }

    static void Frame(Node node)
    {
        Clear();
        current = node.Add<KeyFocus>();
    }

    /// <summary>In reading order.</summary>
    static List<Sighting> Reachable() => FrameSprite is not { Missing: false } ? [] :
    [
        .. Sight.Of(static node => node.Get<Widget>() is { On: true, Interactable: true } and not ScrollView)
            .Where(static seen => !seen.InWorld && seen.Area.Width * seen.Area.Height < MostArea * Screen.Width * Screen.Height
                && IsReached(seen.Node))
            .OrderByDescending(static seen => MathF.Round(seen.Area.Center.Y / 24)).ThenBy(static seen => seen.Area.Left),
    ];

    /// <summary>A touch on its middle is the widget's own.</summary>
    static bool IsReached(Node node)
    {
        if (node is not Box box) return false;

        for (var hit = Engine.Hits.At(((box.Corner(0) + box.Corner(2)) / 2).Flat())?.Node; hit is not null; hit = hit.Parent)
            if (hit.Get<Widget>() is { On: true } and not ScrollView) return hit == node;
        return false;
    }
}
