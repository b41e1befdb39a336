namespace Varnel.Ostrel.Master;

/// <summary>A way to get items, and how it is called. Keys of one route are equal, whatever their names.</summary>
public sealed record ItemObtainKey(string RouteId, string Name)
{
    public bool Equals(ItemObtainKey? other) => other?.RouteId == RouteId;

    public override int GetHashCode() => RouteId.GetHashCode();
}
