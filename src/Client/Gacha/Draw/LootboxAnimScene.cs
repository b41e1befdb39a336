/*
 * Plays one timeline from the branch of the best rarity drawn to that branch's end marker, where
 * the result is shown. PrepareAsync picks the rarity first, since branch, jingle, extras and
 * rainbow all depend on it, then loads them side by side. Open starts the timeline and the extras,
 * OnSkip jumps ahead, and OnReceiveSignal reacts to the markers.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

/// <summary>The draw for Vozi and tickets. One timeline holds a branch for each rarity, which ends with a marker of its own name.</summary>
public sealed class LootboxAnimScene : AbstractDrawScene
{
    /// <summary>The chances that a promised rainbow comes at the start, or else at the first step. By the second it is there.</summary>
    const double RainbowAtStart = 0.5, RainbowAtFirstStep = 0.6;

    /// <summary>
    /// The names serve as timeline spans, end markers and jingle keys alike, and with "_skip" added
    /// as the spans to skip to. A rarity without an entry makes Branch throw.
    /// </summary>
    static readonly Dictionary<ItemRarity, string> Branches = new()
    {
        [ItemRarity.Normal] = "normal",
        [ItemRarity.Rare] = "rare",
        [ItemRarity.SuperRare] = "srare",
    };

    [FromTemplate] Timeline timeLine = null!;
    [FromTemplate] Node[] bodies = [];
    [FromTemplate] List<Jingle> jingles = [];
    [FromTemplate] LootboxAnimation lootboxAnimation = null!;
    [FromTemplate] WorldSprite coin = null!;
    [FromTemplate] ItemRaritySpriteHolder tickets = null!;

    /// <summary>Its children are named after <see cref="AdditiveTriggerType"/>.</summary>
    [FromTemplate] Node additiveTriggers = null!;

    readonly List<Node> extras = [];
    ItemRarity rarity;

    protected override Timeline Director => timeLine;

    string Branch => Branches[rarity];
    bool IsMulti => Parameter.Items.MainItems.Count > 1;
    bool PromisesRainbow => IsMulti && rarity == ItemRarity.SuperRare;

    protected override Task PrepareAsync()
    {
        var drawn = Parameter.Items.MainItems.SelectMany(set => set);
        // A single draw is judged by its first item alone, even when its set holds more.
        rarity = BestOf(IsMulti ? drawn : drawn.Take(1));
        return Task.WhenAll(
        [
            DressAsync(),
            .. jingles.Where(jingle => jingle.Key == Branch).Select(jingle => SetTimelineAudioAsync(jingle.Key, jingle.Bgm)),
            .. Parameter.AdditiveAnims.Select(PreloadAnimAsync),
        ]);
    }

    protected override void Open()
    {
        lootboxAnimation.EnableKakuteiEffects = PromisesRainbow && Dice.Value < RainbowAtStart;
        if (Parameter.Ticket is { } ticket) coin.Sprite = tickets.Get(ticket);
        timeLine.Time = TimeOf(Branch) ?? 0;
        timeLine.Play();
        foreach (var extra in extras) extra.Active = true;
        OfferSkipAsync().Forget(Gone);
    }

    protected override void OnSkip()
    {
        // Without a skip span, or once the timeline is past it, a skip does nothing, so it never
        // goes back.
        if (TimeOf($"{Branch}_skip") is not { } skipTime || timeLine.Time >= skipTime) return;

        timeLine.Time = skipTime;
        // The jump can pass over the step markers, so a promised rainbow is switched on here.
        lootboxAnimation.EnableKakuteiEffects = PromisesRainbow;
        foreach (var animator in extras.Select(extra => extra.Get<Animator>()).OfType<Animator>())
            animator.Play(animator.Now().Name, from: (float)animator.Now().Length);
    }

    protected override void OnReceiveSignal(string message)
    {
        // Of 100 promised rainbows about 50 show at the start, 30 at the first step (0.6 of the
        // other 50) and the last 20 at the second.
        if (message == Branch) ShowResult();
        else if (PromisesRainbow && (message == "srare_step2" || message == "srare_step1" && Dice.Value < RainbowAtFirstStep))
            lootboxAnimation.EnableKakuteiEffects = true;
    }

    async Task DressAsync()
    {
        var avorins = await CreatePelorinsAsync(
            bodies, ItemType.AccessoryBack, ItemType.AccessoryBody, ItemType.AccessoryRight, ItemType.AccessoryLeft);
        foreach (var avorin in avorins) avorin.PauseSpringBones();
    }

    /// <summary>Only those of the rarity that plays are loaded. One that is missing is done without.</summary>
    async Task PreloadAnimAsync(AdditiveAnim anim)
    {
        // Integer division gives two triggers to a rarity: 0 and 1 belong to Normal, 2 and 3 to
        // the next value. An unknown key is passed over.
        if (!Enum.TryParse<AdditiveTriggerType>(anim.TriggerKey, ignoreCase: true, out var trigger)
            || ItemRarity.Normal + (int)trigger / 2 != rarity) return;

        // Splits the path into folder and name: "fx/star" gives "fx" and "star". Without a slash
        // the index is -1, so the folder is empty and the name is the whole text.
        var slash = anim.Animation.LastIndexOf('/');
        var template = await AssetLoader.NonCacheTemplate
            .LoadAsync(anim.Animation[..Math.Max(slash, 0)], anim.Animation[(slash + 1)..], variant: "")
            .FirstOrDefaultAsync(cancellationToken: Gone);
        if (template?.Clone(additiveTriggers.Find($"{trigger}")) is not { } extra) return;

        extra.Active = false;
        extras.Add(extra);
    }

    sealed class Jingle
    {
        /// <summary>A branch, and its span on the track "Audio".</summary>
        [FromTemplate] public string Key { get; init; } = "";
        [FromTemplate] public string Bgm { get; init; } = "";
    }
}
