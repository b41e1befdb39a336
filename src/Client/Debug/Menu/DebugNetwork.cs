namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Proto;

/// <summary>
/// The menu's developer calls. No server of this game offers them, so each answers false without a call; a front for a development
/// server overrides <see cref="SendAsync"/>.
/// </summary>
public class DebugNetwork
{
    public Task<bool> SetUserTimeAsync(DateTime time) => SetUserTimeAsync(TimeUtility.UtcDateTimeToServerTime(time.ToUtc()));

    public Task<bool> SetUserTimeAsync(long time) => SendAsync(new ChangeTimeRequest { TargetTime = time });

    public Task<bool> ResetUserTimeAsync() => SendAsync(new ChangeTimeRequest());

    public Task<bool> UpdateTutorialStep(string[] steps) =>
        SendAsync(new TutorialSkipRequest { TutorialFlagList = { steps.Select(Enum.Parse<TutorialFlag>) } });

    public Task<bool> UpdateUserInfo(ChangeUserRelatedInfoRequest.Types.UpdateTarget paramType, int value) =>
        SendAsync(new ChangeUserRelatedInfoRequest { UpdateTarget = paramType, TargetValue = value });

    public Task<bool> UpdateCoin(CurrencyType currency, int amount) =>
        SendAsync(new UpdateCoinRequest { Type = currency, Amount = amount });

    public Task<bool> ProvideItem(ItemCategory category, string[] items, int count) =>
        SendAsync(new ProvideItemRequest { ItemIdList = { items }, Count = count });

    protected virtual Task<bool> SendAsync(Google.Protobuf.IMessage request) => Task.FromResult(false);
}
