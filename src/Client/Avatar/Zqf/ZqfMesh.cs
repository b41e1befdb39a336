namespace Varnel.Ostrel.Avatar.Zqf;

/// <summary>The scene object of one contour or bitmap. It shows in those frames whose update has placed it.</summary>
sealed class ZqfMesh(Shape shape)
{
    bool placed;

    public Shape Shape => shape;

    public void Place(in ZqfPlacement at, float z)
    {
        placed = at.Color.ShowsAnything;
        shape.Node.Position = new(at.Matrix.Translation, z);
        shape.Matrix = at.Matrix with { Translation = default };
    }

    public void EndUpdate()
    {
        shape.Node.Active = placed;
        placed = false;
    }
}
