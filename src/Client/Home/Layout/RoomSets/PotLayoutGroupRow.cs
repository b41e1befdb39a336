namespace Varnel.Ostrel.Home;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Inventory;

/// <summary>The tabs of the room sets' groups.</summary>
public sealed class PotLayoutGroupRow : TabRow<CoordGroupCategory>;
