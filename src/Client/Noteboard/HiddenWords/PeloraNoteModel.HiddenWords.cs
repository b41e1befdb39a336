namespace Varnel.Ostrel.Noteboard;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.PeloraNote;

// The hidden words live on the server. Each change answers the whole setting.
partial class PeloraNoteModel
{
    public Task<NgWordSettingReply?> GetNgWordSettingAsync() => network.TryCallAsync(to => Notes(to).GetNgWordSettingAsync(new Empty()));

    /// <summary>A refusal isn't shown, but thrown: the caller has its own words for it.</summary>
    public Task<NgWordUpdateReply> AddNgWordAsync(string value) =>
        network.CallAsync(to => Notes(to).AddNgWordAsync(new() { NgWord = value }), notifyRule: NetworkErrorNotifyRule.Ignore);

    public Task<NgWordUpdateReply?> DeleteNgWordAsync(string value) =>
        network.TryCallAsync(to => Notes(to).DeleteNgWordAsync(new() { NgWord = value }));

    public Task<NgWordUpdateReply?> UpdateNgWordAsync(string prevValue, string nextValue) =>
        network.TryCallAsync(to => Notes(to).UpdateNgWordAsync(new() { TargetNgWord = prevValue, NewNgWord = nextValue }));
}
