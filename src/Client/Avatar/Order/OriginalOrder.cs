namespace Varnel.Ostrel.Avatar;

/// <summary>Keeps a worn picture at the avatar's bare order. On an item's root it keeps a back accessory among the other items.</summary>
public sealed class OriginalOrder : Component;
