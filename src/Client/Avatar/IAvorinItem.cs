/*
 * Exposes a worn item's root and kind, and records nodes hung elsewhere with their former parents.
 */
namespace Varnel.Ostrel.Avatar;

public interface IAvorinItem
{
    Node RootObject { get; }
    FashionFlag? FashionFlag { get; }
    AvorinDef.AvorinItemType ItemType { get; }

    void AddAttachObject(Node t, Node prevParent);

    void RemoveAttachObject(Node t);
}
