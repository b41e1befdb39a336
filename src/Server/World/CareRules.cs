namespace Varnel.Ostrel.Server.World;

using Varnel.Ostrel.Proto;

/// <summary>The needs that new avatars have, one after another.</summary>
public sealed record CareRules(IReadOnlyList<CareType> FirstNeeds);
