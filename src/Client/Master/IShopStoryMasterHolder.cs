/*
 * Finds the data of a story by its id.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public interface IShopStoryMasterHolder
{
    StoryMasterData? GetOrDefault(string id);
}
