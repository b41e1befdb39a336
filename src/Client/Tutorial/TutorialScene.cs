/*
 * Leads a player to the scene where the first tutorial goes on, or runs character creation here.
 * Load either resumes creation with looks handed back as arguments, or refreshes the tutorial
 * flags and chooses by the step they yield. CreateCharactersAsync fills a model, wraps it in a
 * context and turns the context's events into scene changes. The subscriptions hang on that
 * context, which Unload disposes.
 */
namespace Varnel.Ostrel.Tutorial;

using Varnel.Ostrel.CharacterCreate;
using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>Hosts character creation. At any other step of the first tutorial it leads on to the scene where that goes on.</summary>
public sealed class TutorialScene : AbstractScene
{
    static readonly SceneLoadParam WhiteFade = new(Color.White, duration: 1.5f, useLayer: false, FadeType.Out, FadeType.In);

    [FromTemplate] CreationStage stage = null!;

    Context? context;

    /// <summary>For a scene of the tutorial that lacks its data, and so would offer the player nothing.</summary>
    public static void GiveUp(IApplicationProvider provider)
    {
        // A provider already on its way to the title gets no second popup.
        if (!provider.ReturnsToTitle) provider.AddErrorPopup(new() { Title = "エラー", Message = "データの取得に失敗しました", ReturnTitle = true });
    }

    protected override async Task Load((string Key, object Value)[] args)
    {
        if (args.Length > 0)
        {
            // Back from dress-up, with adjusted looks.
            await CreateCharactersAsync(args);
            return;
        }

        await ReloadAsync(reloadAsset: false);
        // The switch relies on these flags: with none loaded, Step reads Unknown and would start
        // creation even for a player long past it.
        if (!await UserModel.Tutorial.LoadFlagAsync().SucceedsAsync())
        {
            GiveUp(Provider);
            return;
        }

        // Step is the furthest step finished, so each case names the scene of what follows: after
        // FirstWatering the TutorialPot, after Care the Pot. Care must be tested before PotPreset,
        // whose range includes it. Unknown, FashionPreset and DressUp reach creation.
        switch (UserModel.Tutorial.Step)
        {
            case >= TutorialStep.Care: SceneHandler.LoadScene(SceneType.Pot); break;
            case >= TutorialStep.PotPreset: SceneHandler.LoadScene(SceneType.TutorialPot); break;
            case TutorialStep.Naming: SceneHandler.LoadScene(SceneType.Shop); break;
            case TutorialStep.Gacha: SceneHandler.LoadScene(SceneType.Dressup, (DressupScene.FromTutorialArgument, true)); break;
            default: await CreateCharactersAsync(args); break;
        }
    }

    protected override Task Unload()
    {
        context?.Dispose();
        context = null;
        LayerHandler.ForceRemoveLayer(LayerType.Front, SubLayerType.TutorialMessage, SubLayerType.Blackout);
        return base.Unload();
    }

    async Task CreateCharactersAsync((string Key, object Value)[] args)
    {
        SoundHandler.PlayBgm(BgmType.Title.ToName());
        var model = new CharacterCreateModel(UserModel, Network, Master.Item, Master.Personality, AwsUploader);
        await LoadAsync(model, args);
        if (model.StartState == State.Unknown)
        {
            GiveUp(Provider);
            return;
        }

        if (model.PerfumeCount > 0) await LoadClipsAsync(model);
        context = new(AppHandlers, model, stage);
        // Subscribed before Start, so that nothing the context emits while starting is missed.
        context.CharacterCreateObservable.Subscribe(index => TransitionDressup(model, index)).AddTo(context);
        context.GoShopObservable.Subscribe(_ => SceneHandler.LoadScene(SceneType.Shop, WhiteFade)).AddTo(context);
        context.FinishObservable.Subscribe(_ => SceneHandler.LoadScene(SceneType.TutorialPot, WhiteFade)).AddTo(context);
        WarnBeforeClosing(() => model.HoldsUnsavedLooks).AddTo(context);
        await context.Start(model.StartState);
        await base.Load(args);
    }

    /// <summary>Looks that come back from dress-up exist only here, and would be lost on the way to the title.</summary>
    async Task LoadAsync(CharacterCreateModel model, (string Key, object Value)[] args)
    {
        using var stay = args.Length > 0 ? Network.StayOnLostConnection() : null;
        await model.LoadAsync(args);
        // A first visit has no looks to lose, so it tries once and leaves giving up to the caller.
        while (args.Length > 0 && model.StartState == State.Unknown && !Provider.ReturnsToTitle)
        {
            await NotifyAsync("エラー", "データの取得に失敗しました", confirm: "もう一度", face: PopupFace.Worried);
            await model.LoadAsync(args);
        }
    }

    Task LoadClipsAsync(CharacterCreateModel model)
    {
        // OfType drops the indexes without a perfume: 3 indexes, one of them null, give 2 idle
        // clips.
        var stances = Enumerable.Range(0, model.PerfumeCount).Select(model.IndexOfPerfume).OfType<ClientItemMst>()
            .Select(perfume => Master.Personality.GetAnimationPath(perfume.Id, AnimationType.Idle));
        string[] clips = [.. stances, .. CreationStage.WakeupAnimations, .. CreationStage.LandingAnimations];
        return AssetLoader.Animation.PreloadAsync(clips);
    }

    void TransitionDressup(CharacterCreateModel model, int index)
    {
        // Both coordinates go along, not just that of the chosen index, because creation starts
        // with a new model on return.
        var outfits = new Parameter(index, model.DressupIncrementCount, [model.GetCoordinate(0), model.GetCoordinate(1)]);
        SceneHandler.LoadScene(SceneType.Dressup, (DressupScene.CharacterCreateArgument, outfits));
    }
}
