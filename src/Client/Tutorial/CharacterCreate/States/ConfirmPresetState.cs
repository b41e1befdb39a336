namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The player keeps both looks, adjusts one of them, or chooses again.</summary>
public sealed class ConfirmPresetState(Context context) : AbstractState(context, State.ConfirmSelectPreset)
{
    /// <summary>Of the white that covers the way to the naming, which lifts it again.</summary>
    public const double CoverTime = 0.75;

    protected override async Task<State> RunAsync()
    {
        var popup = await OpenAsync<TutorialConfirmPopup>(LayerType.Middle);
        var choices = new Signal<State>();
        popup.SetupPreset(index => choices.Raise(index == 0 ? State.AdjustFirst : State.AdjustSecond));
        popup.SelectObservable.Subscribe(keep => choices.Raise(keep ? State.NamingFirst : State.SelectFashionPreset1)).AddTo(popup);

        State next;
        do next = await choices.FirstAsync(Gone);
        while (next == State.NamingFirst && !await SaveAsync(SaveLooksAsync));

        if (next == State.NamingFirst) await (await LayerHandler.OpenAsync<FadeLayer>(LayerType.Front)).FadeIn(Color.White, CoverTime);
        else await popup.CloseWait();
        return next;

        // Whoever comes back later chooses anew unless both are done.
        async Task<bool> SaveLooksAsync() => await Model.SaveCoordinate() && await Model.UpdateStateAsync(State, State.NamingFirst);
    }
}
