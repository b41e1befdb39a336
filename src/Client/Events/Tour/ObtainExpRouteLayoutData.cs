namespace Varnel.Ostrel.Events;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>A way to earn the tour's points.</summary>
public sealed record ObtainExpRouteLayoutData(BivarsTourObtainExpRouteInfo Info, ClientItemMst? RewardItem);
