/*
 * Holds the working state of character creation: clones of the two saved outfits, three names and
 * the presets to choose from. LoadAsync comes first; it fetches the presets that the saved
 * tutorial step calls for and works out StartState, which adjusted outfits handed back by the
 * dress-up scene override. Edits touch the working outfits alone until SaveCoordinate uploads the
 * portraits and sends both outfits. Names are kept once SetName has had them accepted, and
 * ApplyNameAsync then sends all three together.
 */
namespace Varnel.Ostrel.CharacterCreate;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Master;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;
using TutorialClient = Varnel.Ostrel.Proto.Tutorial.Tutorial.TutorialClient;

/// <summary>What a new player can choose from and has chosen so far, for one stay in the tutorial's scene. Avatars count from 0.</summary>
public sealed partial class CharacterCreateModel(
    IUserModel userModel, INetworkHandler network, IItemMasterHolder itemMaster, IPersonalityMasterHolder personalityMaster,
    AwsFileUploader fileUploader)
{
    /// <summary>The player's own name follows those of the avatars.</summary>
    public const int UserNameIndex = 2;

    const int ThumbnailSize = 200;

    /// <summary>
    /// The step is the last one recorded, so each entry names the state that follows it. A player
    /// who left after FashionPreset was recorded goes on with NamingFirst. A step without an entry
    /// gives the default State.
    /// </summary>
    static readonly Dictionary<TutorialStep, State> StartStates = new()
    {
        [TutorialStep.Unknown] = State.StartAnimation,
        [TutorialStep.FashionPreset] = State.NamingFirst,
        [TutorialStep.DressUp] = State.AfterDressup,
    };

    /// <summary>
    /// Keyed by both ends, because leaving the same state in another direction completes nothing.
    /// From ConfirmSelectPreset to NamingFirst records FashionPreset, but from there to AdjustFirst
    /// finds no entry and sends nothing.
    /// </summary>
    static readonly Dictionary<(State Finished, State Next), TutorialStep> CompletedSteps = new()
    {
        [(State.ConfirmSelectPreset, State.NamingFirst)] = TutorialStep.FashionPreset,
        [(State.NamingFinish, State.GoShop)] = TutorialStep.Naming,
        [(State.SelectPotPreset, State.Finish)] = TutorialStep.PotPreset,
    };

    /// <summary>
    /// Clones, so that edits leave userModel.Fashion.Coordinates as it was. ResetSelectedCoordinate
    /// and HoldsUnsavedLooks rely on it as the saved state.
    /// </summary>
    readonly Coordinate[] selectedCoord = [.. userModel.Fashion.Coordinates.Select(outfit => outfit.Clone())];
    readonly string[] named = ["", "", ""];

    /// <summary>How often the player has come back from adjusting an avatar.</summary>
    public int DressupIncrementCount { get; private set; }

    /// <summary>Unknown until the presets have been loaded.</summary>
    public State StartState { get; private set; }

    public async Task LoadAsync((string Key, object Value)[] args)
    {
        var step = userModel.Tutorial.Step;
        if (step <= TutorialStep.FashionPreset)
        {
            fashionPresets = await network.TryCallAsync(
                to => new TutorialClient(to).GetTutorialFashionPresetV2Async(new Empty()), notifyRule: NetworkErrorNotifyRule.CloseTiming);
            // StartState keeps its default when the presets didn't arrive.
            if (fashionPresets == null) return;
        }
        else if (step == TutorialStep.DressUp)
        {
            potPresets = await network.TryCallAsync(to => new TutorialClient(to).GetTutorialPotPresetAsync(new Empty()));
            if (potPresets == null) return;
        }

        // Set after the presets are there, and replaced below if the player comes back from
        // dressing up.
        StartState = StartStates.GetValueOrDefault(step);
        if (args.Last<Parameter>(DressupScene.FromDressupArgument) is not { } adjusted) return;

        foreach (var (index, outfit) in adjusted.Coordinates.Index()) AddSelectedCoordinate(index, outfit);
        // Handed over with a Count of 0, the first return makes this 1.
        DressupIncrementCount = adjusted.Count + 1;
        StartState = State.ConfirmSelectPreset;
    }

    /// <summary>They are saved once the player has confirmed both.</summary>
    public bool HoldsUnsavedLooks =>
        userModel.Tutorial.Step < TutorialStep.FashionPreset && !selectedCoord.SequenceEqual(userModel.Fashion.Coordinates);

    /// <summary>Records what the player won't have to do again. False when the server didn't take it.</summary>
    public async Task<bool> UpdateStateAsync(State finishState, State nextState) =>
        !CompletedSteps.TryGetValue((finishState, nextState), out var step) || await userModel.Tutorial.UpdateStepAsync(step);

    /// <summary>The working outfit itself.</summary>
    public Coordinate GetCoordinate(int index) => selectedCoord[index];

    /// <summary>
    /// The copy keeps later changes of perfume or size out of the caller's outfit. It also replaces
    /// the object, so a result of GetCoordinate from before no longer follows the changes.
    /// </summary>
    public void AddSelectedCoordinate(int index, Coordinate coord) => selectedCoord[index] = coord.Clone();

    public void ResetSelectedCoordinate(int index) => AddSelectedCoordinate(index, userModel.Fashion.Coordinates[index]);

    /// <summary>
    /// Changes the working outfit in place, so whoever got it from GetCoordinate sees the new
    /// perfume.
    /// </summary>
    public void UpdatePerfumeId(int index, string id) => selectedCoord[index].PerfumeId = id;

    public void UpdateBodyScale(int index, float scale) => selectedCoord[index].BodyAdjust.SetBodyScale(scale);

    public string GetName(int index) => named[index];

    /// <summary>Keeps the name if the server accepts it. Null if it couldn't be asked.</summary>
    public async Task<bool?> SetName(int index, string name)
    {
        // A missing reply gives null and a refusal gives false; in both cases the earlier name
        // stays.
        var reply = await network.TryCallAsync(to => new Profile.ProfileClient(to).CheckNameAsync(new() { Name = name }), repeatable: true);
        if (reply is { Ok: true }) named[index] = name;
        return reply?.Ok;
    }

    /// <summary>
    /// The player's name goes first here, although it is the last in the array.
    /// </summary>
    public Task<bool> ApplyNameAsync() => userModel.Account.UpdateProfileAsync(named[UserNameIndex], named[0], named[1]);

    /// <summary>Saves both outfits, each with a portrait.</summary>
    public async Task<bool> SaveCoordinate()
    {
        // Both portraits need an address before the outfits are sent. A null or empty one ends the
        // save here.
        if (await UploadPelorinThumbnail(selectedCoord[0], UploadKind.Pelorinthumb1) is not { Length: > 0 } first) return false;
        if (await UploadPelorinThumbnail(selectedCoord[1], UploadKind.Pelorinthumb2) is not { Length: > 0 } second) return false;

        var outfits = new CoordinateParameter
        {
            Coordinate1 = selectedCoord[0],
            Coordinate2 = selectedCoord[1],
            PelorinThumbUrl1 = first,
            PelorinThumbUrl2 = second,
        };
        if (!await userModel.Fashion.UpdateCoordinateRequestAsyncForTutorial(outfits).FirstAsync().SucceedsAsync()) return false;

        // The account takes over the new addresses only after the server has accepted the outfits.
        userModel.Account.UpdatePelorinThumbUrl(first, second);
        // By now the outfits are saved, so false from here means that loading the perfumes failed.
        return await userModel.OwnItem.ForceLoadAsync([ItemCategory.PelorinPerfume]).SucceedsAsync();
    }

    /// <summary>
    /// Needs the pot presets, which LoadAsync fetches only when the saved step is DressUp. The
    /// clone leaves the preset in the list unchanged.
    /// </summary>
    public async Task<bool> SavePotAsync(int index) =>
        await userModel.Pot.UpdateLayoutAsyncForTutorial(potPresets!.PresetList[index].Clone());

    async Task<string?> UploadPelorinThumbnail(Coordinate coord, UploadKind kind)
    {
        var picture = await new PelorinThumbnailCreator(coord, ThumbnailSize, ThumbnailSize, isTorso: false, near: true).CreatePngAsync();
        return picture == null ? null : await fileUploader.UploadPngAsync(picture, kind);
    }
}
