namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.Proto;

// Words in passing, until their last caller explains at once.
partial class TutorialService
{
    readonly HashSet<TutorialFlag> offered = [];

    public void OfferHowto(TutorialFlag flag, Action<TutorialHint>? place = null) => OpenHowto(flag);

    public void AfterTreeAction(bool levelup, Action<TutorialHint>? place = null) =>
        AfterTreeActionObservable(levelup).Subscribe(_ => { });

    public async Task<bool> OfferOnceAsync(TutorialFlag flag, string message, Action<TutorialHint>? place = null)
    {
        if (IsCompleted(flag) || !offered.Add(flag)) return false;

        var hint = await layer.OpenAsync<TutorialHint>();
        place?.Invoke(hint);
        var isAsked = await hint.OfferAsync(message);
        userModel.Tutorial.UpdateFlagAsync(flag).Forget();
        offered.Remove(flag);
        return isAsked;
    }

    public bool ComesAgain(TutorialFlag flag, TutorialHint hint) => false;
}
