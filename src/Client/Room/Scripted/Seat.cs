namespace Varnel.Ostrel.Room;

using Varnel.Ostrel.Avatar;

/// <summary>Puts an avatar into a piece of furniture, and remembers how to put it back.</summary>
sealed class Seat
{
    readonly Node? parent;
    readonly int order;

    /// <summary>With the item's own order, depth alone decides which parts of it hide the avatar.</summary>
    public Seat(Avorin avorin, Node anchor, int itemOrder)
    {
        Avorin = avorin;
        parent = avorin.Node.Parent;
        order = avorin.Render.SortOrder;
        avorin.Node.SetParent(anchor);
        avorin.Node.Position = Vector3.Zero;
        avorin.Render.UpdateOrderForce(itemOrder);
    }

    public Avorin Avorin { get; }

    public void Leave()
    {
        // The remembered order includes the avatar's own offset, which must not be added twice.
        Avorin.Render.UpdateOrder(0);
        Avorin.Render.UpdateOrder(order - Avorin.Render.SortOrder);
        Avorin.Node.SetParent(parent);
        Avorin.Node.Position = Vector3.Zero;
    }
}
