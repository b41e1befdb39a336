namespace Varnel.Ostrel.CharacterCreate;

/// <summary>The avatars arrive in their room, and the player chooses its tree, which stands for a whole layout.</summary>
public sealed class SelectPotPresetState(Context context) : AbstractState(context, State.SelectPotPreset)
{
    const double CurtainDelay = 0.5;

    protected override async Task<State> RunAsync()
    {
        await Task.WhenAll(Avorins.EnterAsync(StageMoves.LeftWing), LiftCurtainAsync());
        await TellAsync(Message.PotPresetSelect);

        var selectLayer = await OpenAsync<TutorialPresetSelectLayer>();
        selectLayer.SetupTree(Model.PotPresetCount, Model.IndexOfTree);
        var selectedIndex = -1;
        selectLayer.SelectedObservable.Subscribe(index => selectLayer.UpdateSelected(selectedIndex = index)).AddTo(this);

        do await selectLayer.ConfirmObservable.Where(_ => selectedIndex >= 0).FirstAsync(Gone);
        while (!await SaveAsync(SavePotAsync));
        await selectLayer.CloseWait();
        return State.Finish;

        // The room opens only when both are done; else the player would have to choose once more.
        async Task<bool> SavePotAsync() =>
            await Model.SavePotAsync(selectedIndex) && await Model.UpdateStateAsync(State.SelectPotPreset, State.Finish);
    }

    async Task LiftCurtainAsync()
    {
        if (!LayerHandler.ExistsCurtain()) return;

        await WaitAsync(CurtainDelay);
        await (await LayerHandler.AddCurtainAsync()).FadeOut(Color.White, FadeType.In, AfterDressupState.CurtainTime);
    }
}
