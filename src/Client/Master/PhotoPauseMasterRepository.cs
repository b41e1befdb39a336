/*
 * Keeps photo poses by id in the order in which the server lists them, for lookup by id or by
 * type.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The poses of memory photos.</summary>
public sealed class PhotoPauseMasterRepository : IMasterRepository<MemoriesPhotoMaster>, IPhotoPauseMasterHolder
{
    readonly OrderedDictionary<string, MemoriesPhotoInfo> master = [];

    public void UpdateMaster(MemoriesPhotoMaster reply, long currentTime)
    {
        Clear();
        foreach (var pose in reply.PhotoInfoList) master[pose.Id] = pose;
    }

    public void Clear() => master.Clear();

    public MemoriesPhotoInfo? GetOrDefault(string id) => master.GetValueOrDefault(id);

    /// <summary>
    /// The filter runs when the result is read, so copy it to keep it across a load.
    /// </summary>
    public IEnumerable<MemoriesPhotoInfo> GetPhotoInfo(MemoriesPauseType type) => master.Values.Where(pose => pose.PauseType == type);
}
