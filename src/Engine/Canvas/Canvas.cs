namespace Engine;

/// <summary>Paints the boxes below it as one layer. A canvas inside another one is a plain group.</summary>
public sealed class Canvas : Component, IPainted
{
    CanvasKind kind;

    [FromTemplate]
    public CanvasKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            FitScreen();
        }
    }

    [FromTemplate] public string SortLayer { get; set; } = "";
    [FromTemplate] public int Order { get; set; }

    bool IPainted.Whole => true;
    bool IPainted.Overlay => kind != CanvasKind.World;

    internal override void BeforeWaking() => FitScreen();

    void FitScreen()
    {
        if (Node is Box box) box.FillsScreen = kind != CanvasKind.World && Node.Parent?.Above<Canvas>() == null;
    }

    /// <summary>What lies on it is placed in the world already; only its depth counts.</summary>
    Space IPainted.Place => new(0, 0, Node.World.Z, Vector3.One, Quaternion.Identity);

    void IPainted.Paint(IPainter painter, in Matrix3x2 at, float alpha) =>
        new CanvasWalk(painter, at).Visit(Node, alpha, CanvasWalk.Everything);
}
