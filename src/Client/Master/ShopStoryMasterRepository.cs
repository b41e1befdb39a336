/*
 * Holds the shop's stories by id, replaced as a whole on each load, and gives null for an unknown
 * id.
 */
namespace Varnel.Ostrel.Master;

using Varnel.Ostrel.Proto.Master;

public sealed class ShopStoryMasterRepository : IMasterRepository<StoryMasterReply>, IShopStoryMasterHolder
{
    readonly Dictionary<string, StoryMasterData> stories = [];

    public void UpdateMaster(StoryMasterReply reply, long currentTime)
    {
        Clear();
        // If an id comes twice, the later story stays.
        foreach (var story in reply.StoryList) stories[story.Id] = story;
    }

    public void Clear() => stories.Clear();

    public StoryMasterData? GetOrDefault(string id) => stories.GetValueOrDefault(id);
}
