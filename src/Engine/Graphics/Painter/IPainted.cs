namespace Engine;

/// <summary>What cameras sort and paint as one: a drawable, or a canvas with all that lies on it.</summary>
interface IPainted
{
    Node Node { get; }
    string SortLayer { get; }
    int Order { get; }

    /// <summary>True if it paints what lies below its node itself.</summary>
    bool Whole => false;

    /// <summary>True if it is painted over all cameras, world units being points.</summary>
    bool Overlay => false;

    /// <summary>Where it stands in the world.</summary>
    Space Place { get; }

    /// <param name="at">The transform from its local space to the picture's points.</param>
    void Paint(IPainter painter, in Matrix3x2 at, float alpha);
}
