namespace Varnel.Ostrel.Server.Shops;

using Google.Protobuf;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>The themes' stories. Clients keep the table beyond this run and its port, so pictures are named by their paths alone.</summary>
sealed class StoryTable : IMasterSource
{
    public IMessage Make(Rules rules, Calendar calendar) => new StoryMasterReply
    {
        StoryList =
        {
            calendar.Running<StoryMasterData>()
                .Select(story => new StoryMasterData(story.Entry) { ImageUrl = new Uri(story.Entry.ImageUrl).AbsolutePath }),
        },
    };
}
