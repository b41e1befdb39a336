using Varnel.Ostrel.Proto.Master;

namespace ContentBuilder.Master.Kinds;

/// <summary>The avatars' poses in photos.</summary>
sealed class PoseKind() : TableKind<MemoriesPhotoMaster>("world/poses.json");
