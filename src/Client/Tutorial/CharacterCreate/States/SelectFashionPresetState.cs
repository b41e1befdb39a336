/*
 * Leads one avatar through four pages of cards, one for each phase. For each page RunAsync has
 * SetupSelectionAsync fill the cards, waits for confirm or back, stores a confirmed choice through
 * Keep and moves phase by one. The card subscriptions live as long as the step and read phase and
 * selectedIndex, which the loop changes under them. From the second page on, studio owns the
 * avatar and the pictures behind the cards.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using static CoordinateSelectionPhase;

/// <summary>The player chooses hair, face, clothes and perfume for one avatar, from cards that show what is chosen so far.</summary>
public sealed class SelectFashionPresetState(Context context, State state) : AbstractState(context, state)
{
    const float CloseSize = 2.5f, CloseX = 1.2f;
    const double ZoomTime = 1.8, EndPause = 0.7;

    /// <summary>Keeps the light above the cards.</summary>
    const float LightHeight = 1.45f;

    TutorialPresetSelectLayer selectLayer = null!;

    /// <summary>Null in the hair phase, whose pictures are the server's.</summary>
    PresetStudio? studio;

    CoordinateSelectionPhase phase;
    /// <summary>
    /// -1 while no card of this page is chosen; confirming has no effect until then.
    /// </summary>
    int selectedIndex = -1;

    int AvorinIndex => State - State.SelectFashionPreset1;
    int PresetCount => Model.GetFashionPresetCount(AvorinIndex);

    protected override async Task<State> RunAsync()
    {
        PreloadItemsAsync().Forget(Gone);
        // The first avatar of all is made for the second page's cards, and would halt it.
        WarmUp.AllCodeAsync(typeof(AvorinCreator)).Forget(Gone);
        var view = new Vector2(AvorinIndex == 0 ? -CloseX : CloseX, Stage.LightPosition(AvorinIndex).Y - LightHeight);
        await Stage.MoveCameraAsync(view, CloseSize, ZoomTime).WaitAsync(Gone);
        await TellAsync(AvorinIndex == 0 ? Message.SelectFashionPreset1 : Message.SelectFashionPreset2);

        selectLayer = await OpenAsync<TutorialPresetSelectLayer>();
        selectLayer.SelectedObservable.Subscribe(OnSelected).AddTo(this);
        // One subscription serves all pages, so phase is checked at each selection.
        selectLayer.SelectedObservable.Where(_ => phase == Personality).SubscribeFlow(PreviewAsync).AddTo(this);
        var confirmed = selectLayer.ConfirmObservable.Where(_ => selectedIndex >= 0).Select(_ => true);
        var answers = confirmed.Merge(selectLayer.BackObservable.Select(_ => false));
        while (phase <= Personality)
        {
            await Context.PersistAsync(SetupSelectionAsync);
            var goesOn = await answers.FirstAsync(Gone);
            // Takes the live picture off its card while phase still says Personality; afterwards a
            // late preview finds another phase and leaves the cards alone.
            if (phase == Personality) ShowPictures(live: null);
            if (goesOn) Keep(selectedIndex);
            // Back from Clothes gives Face; confirming Personality gives 4, past the last phase,
            // which ends the loop.
            phase += goesOn ? 1 : -1;
            selectedIndex = -1;
        }

        await selectLayer.FadeOutAsync().WaitAsync(Gone);
        await selectLayer.CloseWait();
        await WaitAsync(EndPause);
        // The first avatar's step leads to the second's, and the second's to WakeupAnimation.
        return State + 1;
    }

    protected override void OnDispose() => studio?.Dispose();

    /// <summary>What the cards will show loads while the player reads, so that a page waits only for its pictures.</summary>
    Task PreloadItemsAsync() => AvorinCreator.PreloadAsync(Enumerable.Range(0, PresetCount).SelectMany(index => (Coordinate?[])
    [
        Model.GetPresetHairCoord(AvorinIndex, index), Model.GetPresetFaceCoord(AvorinIndex, index),
        Model.GetPresetClothesCoord(AvorinIndex, index),
    ]).OfType<Coordinate>());

    /// <summary>
    /// Null in the personality phase, whose cards are perfumes. Keep and ShootAsync take the null
    /// as the sign to work with a perfume instead of an outfit.
    /// </summary>
    Coordinate? GetPresetCoordinate(int itemIndex) => phase switch
    {
        Hair => Model.GetPresetHairCoord(AvorinIndex, itemIndex),
        Face => Model.GetPresetFaceCoord(AvorinIndex, itemIndex),
        Clothes => Model.GetPresetClothesCoord(AvorinIndex, itemIndex),
        _ => null,
    };

    void Keep(int index)
    {
        if (GetPresetCoordinate(index) is { } outfit) Model.AddSelectedCoordinate(AvorinIndex, outfit);
        else Model.UpdatePerfumeId(AvorinIndex, Model.IndexOfPerfume(index)!.Id);
    }

    /// <summary>The last phase's cards show until the new ones are ready.</summary>
    async Task SetupSelectionAsync()
    {
        // Disposed when this method ends, by which time the new page has replaced its pictures.
        // Clearing the field leaves that to this method alone, while OnDispose takes care of the
        // new studio.
        using var last = studio;
        studio = null;
        if (phase == Hair)
        {
            Model.ResetSelectedCoordinate(AvorinIndex);
            selectLayer.SetupHair(AvorinIndex, PresetCount, index => Model.IndexOfFashionPreset(AvorinIndex, index));
            return;
        }

        // Stored before the shooting, so that OnDispose finds it if the step is closed halfway.
        var next = studio = new(phase, selectLayer.TextureSizeOf(phase));
        using (await LayerHandler.HoldLoadingAsync()) await ShootAsync(next);
        if (phase == Personality) selectLayer.SetupPersonality(AvorinIndex, next.Pictures, Model.IndexOfPerfume);
        else selectLayer.SetupCoordinate(AvorinIndex, next.Pictures, phase);
    }

    async Task ShootAsync(PresetStudio studio)
    {
        // Perfume cards have no outfit of their own and show the one that the model holds for this
        // avatar.
        var first = GetPresetCoordinate(0) ?? Model.GetCoordinate(AvorinIndex);
        await studio.CreateAvorinAsync(first, CreationStage.Facings[AvorinIndex], new LayeringCount(UserModel.Account.MaxCount));
        // One avatar is changed for card after card, and each shot is added in turn, so picture i
        // belongs to card i.
        for (var i = 0; i < (phase == Personality ? Model.PerfumeCount : PresetCount); i++)
        {
            if (GetPresetCoordinate(i) is not { } outfit) studio.Pose(PersonalityOf(i));
            else if (phase == Clothes) await studio.Avorin.UpdateFashionCoordinate(outfit.Wearing);
            else await studio.Avorin.UpdateBodyCoordinate(outfit, Model.GetPersonalityConfig(outfit.PerfumeId), Master.Item.GetOrDefault);
            await studio.ShootAsync();
        }
        // The stills are enough from here on; a perfume's preview turns the camera on again.
        studio.Rest();
    }

    PersonalityConfig? PersonalityOf(int index) =>
        Model.IndexOfPerfume(index) is { } perfume ? Model.GetPersonalityConfig(perfume.Id) : null;

    void OnSelected(int index)
    {
        selectedIndex = index;
        selectLayer.UpdateSelected(index);
    }

    /// <summary>A perfume's card comes to life, unless the player has gone on meanwhile.</summary>
    async Task PreviewAsync(int index)
    {
        await studio!.PreviewAsync(PersonalityOf(index));
        // The player may have answered during the preview's delay, so phase is checked once more.
        if (phase == Personality) ShowPictures(live: index);
    }

    void ShowPictures(int? live)
    {
        // With live 2, card 2 shows the camera's target and the others their stills; with null no
        // card matches, and all show stills.
        foreach (var (card, still) in studio!.Pictures.Index()) selectLayer.UpdateTexture(card, card == live ? studio.Live : still);
    }
}
