namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

/// <summary>
/// An animation with the player's avatars that leads to a result. It lies above the shop and takes one <see cref="ResultParameter"/>.
/// Its timelines move the avatars by the tracks "Pelorin1" and "Pelorin2", and name their moments on the track "StateControl".
/// </summary>
public abstract class AbstractDrawScene : AbstractScene
{
    /// <summary>From the middle to the edge of what all these scenes show.</summary>
    const float StageSide = 3.75f;

    LootboxAnimResult? animResult;

    protected ResultParameter Parameter { get; private set; } = null!;

    protected LootboxAnimResult Result => animResult!;

    /// <summary>The one that plays.</summary>
    protected abstract Timeline Director { get; }
    protected virtual bool IsLuckyBag => false;

    /// <summary>The best of some items; what has no rarity counts as normal.</summary>
    protected static ItemRarity BestOf(IEnumerable<Items.UserItemData> items) =>
        items.Select(item => item.Master?.Rarity ?? ItemRarity.None).Append(ItemRarity.Normal).Max();

    protected sealed override async Task Load((string Key, object Value)[] args)
    {
        Parameter = args is [(_, ResultParameter param)] ? param : throw new ArgumentException("The scene takes one result", nameof(args));
        animResult = new(LayerHandler, Service.ItemGetAnimation, param.Items, IsLuckyBag, param.SkipAllAnim);
        using (await LayerHandler.HoldLoadingAsync()) await PrepareAsync();
        Director.Node.Get<NotifyMakerReceiver>()!.SetDelegate(OnReceiveSignal);
    }

    protected override Task Unload()
    {
        animResult?.Dispose();
        Director.Stop();
        return base.Unload();
    }

    protected abstract Task PrepareAsync();
    protected abstract void OnReceiveSignal(string message);

    /// <summary>Goes on at the span "skip", unless that has begun.</summary>
    protected virtual void OnSkip()
    {
        if (TimeOf("skip") is { } time && Director.Time < time) Director.Time = time;
    }

    protected void ShowResult() => Result.Play(Parameter.Finish);

    protected async Task OfferSkipAsync()
    {
        (await OpenAsync<LootboxAnimLayer>()).SetDelegate(OnSkip);
        if (Parameter.SkipAllAnim) OnSkip();
    }

    protected double? TimeOf(string label) => Director.Find("StateControl")?.Spans.FirstOrDefault(span => span.Name == label)?.Start;

    /// <summary>Gives a jingle to the spans of a name on the track "Audio". One that can't be loaded leaves them silent.</summary>
    protected async Task SetTimelineAudioAsync(string key, string jingle)
    {
        var clip = await AssetLoader.Sound.LoadAsync(SoundGroup.Jingle, jingle, variant: "").FirstOrDefaultAsync(cancellationToken: Gone);
        foreach (var span in Director.Find("Audio")?.Spans.Where(span => span.Name == key) ?? []) span.Sound = clip;
    }

    /// <summary>Puts the player's avatars on two places, facing each other.</summary>
    /// <param name="leftOut">What they take off, since it would be in the way.</param>
    protected async Task<Avorin[]> CreatePelorinsAsync(IReadOnlyList<Node> places, params ItemType[] leftOut)
    {
        var outfits = UserModel.Fashion.GetCoordinatesExcludeType(leftOut);
        var avorins = await Task.WhenAll(outfits.Zip(places, AvorinCreator.CreateSelfAsync));
        Gone.ThrowIfCancellationRequested();
        var tracks = Director.Roots.SelectMany(root => root.Children.Prepend(root));
        foreach (var (index, avorin) in avorins.Index())
        {
            avorin.SetScale(1);
            avorin.SetDirection(index == 0 ? AvorinDef.Direction.RIGHT_DOWN : AvorinDef.Direction.LEFT_DOWN);
            avorin.Render.UpdateOrderForce(layerName: "", order: 0);
            avorin.Animation.SetTimelineMode(true);
            foreach (var track in tracks.Where(track => track.Name == $"Pelorin{index + 1}"))
                Director.Bind(track, avorin.Animation.Animator);
        }
        FitIn(avorins, places);
        return avorins;
    }

    /// <summary>Makes the pair smaller, with its shadows, until all that it wears is within the screen.</summary>
    static void FitIn(Avorin[] avorins, IReadOnlyList<Node> places)
    {
        if (places is not [{ Parent: { } pair } first, ..]) return;

        var figures = places.Zip(avorins, (place, avorin) => (place.Position.Flat(), place.Scale.X, avorin.Reach));
        var fit = StageFit.Of([.. figures], StageSide);
        pair.Position += new Vector3(fit.Shift, first.Position.Y * (1 - fit.Scale), 0);
        pair.Scale *= new Vector3(fit.Scale, fit.Scale, 1);
    }

    /// <summary>The same, with nothing that swings and none of the props that clips bring: the timeline alone moves them.</summary>
    protected async Task<Avorin[]> CreatePuppetsAsync(IReadOnlyList<Node> places, params ItemType[] leftOut)
    {
        var avorins = await CreatePelorinsAsync(places, leftOut);
        foreach (var avorin in avorins)
        {
            avorin.SetAvorinActive(false);
            avorin.PauseSpringBones();
        }
        return avorins;
    }
}
