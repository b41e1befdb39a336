namespace Varnel.Ostrel.Server.Memories;

using Varnel.Ostrel.Proto.MemoriesPhotoSetting;
using Varnel.Ostrel.Server.World;

/// <summary>Whose photos a player's avatars may appear in, as the client sent it; what isn't there is on.</summary>
public sealed class PhotoSettings : Document
{
    public MemoriesPhotoSettingInfo Info { get; set; } = new();
}
