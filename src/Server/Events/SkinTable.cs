namespace Varnel.Ostrel.Server.Events;

using Google.Protobuf;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Server.World;

/// <summary>Each season's skin with its present or next run, since clients fetch a skin ahead of its time.</summary>
sealed class SkinTable : IMasterSource
{
    public IMessage Make(Rules rules, Calendar calendar) => new EventSkinMasterReply
    {
        EventSkinSettings =
        {
            calendar.Running<EventSkinSetting>().Concat(calendar.Coming<EventSkinSetting>())
                .Select(skin => new EventSkinSetting(skin.Entry) { StartTime = skin.Period.Start, EndTime = skin.Period.End }),
        },
    };
}
