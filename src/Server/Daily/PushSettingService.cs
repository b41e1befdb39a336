/*
 * Shows and changes the push choices kept in the player's PushSettings document, which Pushes asks
 * before it sends. Reading adds the types that can't come at present to the hidden ones. Writing
 * checks the quiet hours first, then takes over only the times and the switches.
 */
namespace Varnel.Ostrel.Server.Daily;

using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.Market;
using Varnel.Ostrel.Server.World;

/// <summary>Keeps the player's choice of push messages.</summary>
public sealed class PushSettingService(World world) : PushSetting.PushSettingBase
{
    const int MinuteStep = 10;

    /// <summary>
    /// The hidden types go into a copy, since they depend on the moment and mustn't be stored with
    /// the player's choices.
    /// </summary>
    public override Task<PushSettingInfo> GetPushSetting(Empty request, ServerCallContext context) =>
        world.Run(context, call => new PushSettingInfo(call.Get<PushSettings>(call.Me).Info) { HiddenTypeList = { Unoffered(call) } });

    public override Task<Empty> UpdatePushSetting(PushSettingInfo request, ServerCallContext context) => world.Do(context, call =>
    {
        if (!IsTime(request.BlockStartAtHr, request.BlockStartAtMin) || !IsTime(request.BlockEndAtHr, request.BlockEndAtMin))
            throw new Refusal($"時刻は{MinuteStep}分単位で選んでください。");

        var info = call.Edit<PushSettings>(call.Me).Info;
        info.BlockStartAtHr = request.BlockStartAtHr;
        info.BlockStartAtMin = request.BlockStartAtMin;
        info.BlockEndAtHr = request.BlockEndAtHr;
        info.BlockEndAtMin = request.BlockEndAtMin;
        // Keys that the stored map lacks are dropped, and types missing from the request keep
        // their value.
        foreach (var (type, on) in request.PushTypeMap.Where(change => info.PushTypeMap.ContainsKey(change.Key)))
            info.PushTypeMap[type] = on;
    });

    /// <summary>What couldn't come at present.</summary>
    static IEnumerable<PushType> Unoffered(Call call) => Stalls.MarketRuns(call) ? [] : [PushType.EventFleaMarket];

    /// <summary>
    /// The latest time is 23:50; 24:00 and 7:05 are refused.
    /// </summary>
    static bool IsTime(int hour, int minute) => hour is >= 0 and < 24 && minute is >= 0 and < 60 && minute % MinuteStep == 0;
}
