namespace Varnel.Ostrel.Items;

using Varnel.Ostrel.Proto.Master;

/// <summary>A theme and the player's items of it.</summary>
public sealed record ThemeGroup<T>(ItemTheme Theme, T[] Items);
