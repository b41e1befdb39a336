namespace Engine;

/// <summary>Hit testing: finds what lies under a finger.</summary>
static class Hits
{
    static readonly Rect picture = new(0, 0, Screen.Width, Screen.Height);

    /// <summary>
    /// The first drawable that takes hits there, the highest canvas first. None beside the picture, where a wide window is black and
    /// screens wait that have slid out of view.
    /// </summary>
    public static Drawable? At(Vector2 point)
    {
        if (!picture.Contains(point)) return null;

        Stage.Look();
        for (var i = Stage.Overlays.Count - 1; i >= 0; i--)
            if (Below(Stage.Overlays[i].Node, point) is { } hit) return hit;
        return null;
    }

    static Drawable? Below(Node node, Vector2 point)
    {
        foreach (var component in node.Components)
            switch (component)
            {
                case Group { On: true, TakesHits: false }: return null;
                case Mask { On: true } when !Covers(node, point): return null;
            }

        var children = node.OwnChildren;
        for (var i = children.Count - 1; i >= 0; i--)
            if (children[i].Running && Below(children[i], point) is { } hit) return hit;

        for (var i = node.Components.Count - 1; i >= 0; i--)
            if (node.Components[i] is Drawable { On: true, Hits: true } drawable && Covers(node, point)) return drawable;
        return null;
    }

    static bool Covers(Node node, Vector2 point) => node is Box box && box.Covers(point);
}
