namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

public interface IPhotoPauseMasterHolder
{
    MemoriesPhotoInfo? GetOrDefault(string id);

    /// <summary>Reads the table of the moment at each enumeration.</summary>
    IEnumerable<MemoriesPhotoInfo> GetPhotoInfo(MemoriesPauseType type);
}
