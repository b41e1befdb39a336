using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>The tips that are shown while a scene loads.</summary>
sealed class TipKind() : TableKind<TipsMasterList>("world/tips.json");
