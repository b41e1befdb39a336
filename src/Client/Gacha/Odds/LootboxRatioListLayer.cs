/*
 * Shows the odds in one scrolling list that is rebuilt at each change of tab. A Setup method
 * stores the data through Begin, then picks a list; Clear empties the content and hands out a
 * token, and ListOddsAsync or ListStageAsync adds groups under that token, pausing a frame after
 * each group of rows. For gachas, SelectMain switches between odds and stage, and SelectType
 * between gacha types; a lucky bag has one list and no tabs to wire.
 */
namespace Varnel.Ostrel.Gacha;

using Varnel.Ostrel.Dressup;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

/// <summary>The odds of a theme's gachas or of a lucky bag; for a gacha also what its stage shows.</summary>
[Screen(SubLayerType.LootboxRatio, LayerType.Middle, LayerStyle.Page)]
public sealed class LootboxRatioListLayer : AbstractSubLayer
{
    /// <summary>
    /// A rarity missing here still gets its group, with an empty title.
    /// </summary>
    static readonly Dictionary<ItemRarity, string> RarityToName = new()
    {
        [ItemRarity.Normal] = "ノーマル",
        [ItemRarity.Rare] = "レア",
        [ItemRarity.SuperRare] = "スーパーレア",
    };

    [FromTemplate] Label themeNameLabel = null!;
    [FromTemplate] Label subThemeNameLabel = null!;
    [FromTemplate] Node ratioIcon = null!;
    [FromTemplate] ScrollView scrollRect = null!;
    [FromTemplate] LootboxRatioListGroup groupTemplate = null!;
    [FromTemplate] Box tabBars = null!;
    [FromTemplate] GachaTypeTabs typeCategoryRoot = null!;
    [FromTemplate] Q7Toggle rewardToggle = null!, coordToggle = null!;
    [FromTemplate] Box mainTab = null!;
    [FromTemplate] Node coordAttentionTemplate = null!, gachaAttentionTemplate = null!;
    [FromTemplate] Node luckyBagAttentionTemplate = null!, choiceBagAttention = null!;

    Ratio ratio = null!;
    RatioItemActions actions = null!;
    /// <summary>
    /// Remembered so that a return from the stage tab lists the same gacha again.
    /// </summary>
    GachaType currentType;

    /// <summary>Ends with the list that is shown, so that an unfinished one adds nothing to the next.</summary>
    CancellationTokenSource? listed;

    /// <param name="needHidePairGacha">In the tutorial and the trial.</param>
    public void SetupForGacha(Ratio ratio, GachaType defaultType, bool needHidePairGacha, RatioItemActions actions)
    {
        Begin(ratio, actions);
        tabBars.Active = true;
        // Hidden pairs lose their tab here, but ratio.RatioList keeps them.
        var lists = ratio.RatioList.Where(list => !needHidePairGacha || list.GachaType != GachaType.FashionPair)
            .OrderBy(list => list.GachaType).ToList();
        // The places count hidden pairs too: of three lists with one pair hidden, two tabs are set
        // up for three places.
        typeCategoryRoot.Setup(
            lists.Select(list => (list.GachaType, list.RatioChangeTerms.Watch())), defaultType, places: ratio.RatioList.Length);
        typeCategoryRoot.Selected.Subscribe(SelectType).AddTo(this);
        // Changed also reports switching off; without the filter, leaving a tab would list it
        // again.
        rewardToggle.Changed.Where(isOn => isOn).Subscribe(_ => SelectMain(rewardToggle)).AddTo(this);
        coordToggle.Changed.Where(isOn => isOn).Subscribe(_ => SelectMain(coordToggle)).AddTo(this);
        // A default without a tab, such as a hidden pair, leaves currentType as it is.
        if (lists.Exists(list => list.GachaType == defaultType)) currentType = defaultType;
        SelectMain(rewardToggle);
    }

    /// <param name="isIndividualBag">The odds are those of one bag, not of the whole shop.</param>
    public void SetupForLuckyBag(Ratio ratio, StoreType storeType, bool isIndividualBag, RatioItemActions actions)
    {
        Begin(ratio, actions);
        // One list is shown, the first, so the reply must hold at least one.
        var list = ratio.RatioList[0];
        var isChoice = storeType == StoreType.LuckyBagChoice;
        var token = Clear(isChoice ? ratio.SubThemeName : list.Title);
        if (isChoice) Add(choiceBagAttention);
        // The whole choice shop has its notice at the top and gets none at the end. One choice bag
        // gets both, and other bags the closing one alone.
        ListOddsAsync(list, closing: isChoice && !isIndividualBag ? null : luckyBagAttentionTemplate, token).Forget(token);
    }

    /// <summary>
    /// Has to run before any listing, which reads both fields; they are null until then.
    /// </summary>
    void Begin(Ratio shown, RatioItemActions itemActions)
    {
        ratio = shown;
        actions = itemActions;
        themeNameLabel.Text = ratio.ThemeName;
    }

    void SelectMain(Q7Toggle toggle)
    {
        typeCategoryRoot.Node.Active = toggle == rewardToggle;
        // Showing or hiding the type tabs can change the bar's height, so the layout is brought up
        // to date before that height becomes the list's bottom inset. With a stale height the bar
        // could cover the last rows.
        Layout.Now(tabBars);
        var column = scrollRect.Content.Get<Column>()!;
        column.Insets = column.Insets with { Bottom = tabBars.Rect.Height };
        GachaTypeTabs.MoveMarker(mainTab, toggle.Box, time: 0.1);
        if (toggle == rewardToggle)
        {
            SelectType(currentType);
            return;
        }

        var token = Clear(subTitle: "");
        ListStageAsync(token).Forget(token);
    }

    void SelectType(GachaType type)
    {
        // If no list has this type, the content stays empty, without title or closing note.
        var list = Array.Find(ratio.RatioList, list => list.GachaType == type);
        var token = Clear(list?.Title ?? "");
        currentType = type;
        if (list != null) ListOddsAsync(list, gachaAttentionTemplate, token).Forget(token);
    }

    async Task ListOddsAsync(RatioList list, Node? closing, CancellationToken token)
    {
        // Bound to the token and not to the layer: otherwise the terms of a gacha left behind
        // would go on switching the icon.
        list.RatioChangeTerms.Watch().Subscribe(term => ratioIcon.Active = term != null).RegisterTo(token);
        // The groups come in the lookup's own order, which was settled when the rows were sorted
        // by rarity.
        foreach (var rows in list.ParamList) await AddGroupAsync(RarityToName.GetValueOrDefault(rows.Key, ""), [.. rows], token);
        if (ratio.PresentList.Length > 0) AddGroup().SetupPresent("プレゼントアイテム", ratio.PresentList, actions);
        if (closing != null) Add(closing);
    }

    async Task ListStageAsync(CancellationToken token)
    {
        Add(coordAttentionTemplate);
        if (ratio.PotCoord.Length > 0) await AddGroupAsync("ネスタヴァル", Rows(ratio.PotCoord), token);
        // The index starts at 0, so the first outfit is titled モデル1.
        foreach (var (index, outfit) in ratio.FashionCoord.Index()) await AddGroupAsync($"モデル{index + 1}", Rows(outfit), token);

        // Stage items carry no odds, and a count of 0 keeps the mark for owned items off their
        // icons.
        static RatioParam[] Rows(ClientItemMst[] masters) =>
            [.. masters.Select(master => new RatioParam([master], Have: [0], Ratio: "", ChangeRatio: "", RatioChangeTerms: []))];
    }

    /// <summary>One group a frame.</summary>
    async Task AddGroupAsync(string title, RatioParam[] rows, CancellationToken token)
    {
        AddGroup().Setup(title, rows, actions);
        // Another tab can be chosen during this wait, so it takes the token that Clear cancels.
        await Wait.Frames(1, token);
    }

    LootboxRatioListGroup AddGroup() => Add(groupTemplate.Node).Get<LootboxRatioListGroup>()!;

    Node Add(Node template)
    {
        var block = template.Spawn(scrollRect.Content);
        return block;
    }

    /// <summary>
    /// Every listing starts here. The old token is cancelled before the content is emptied, and the
    /// icon is put out because a new list may have no terms to set it, as on the stage tab.
    /// </summary>
    CancellationToken Clear(string subTitle)
    {
        listed?.Cancel();
        // Linked to Gone, so that a listing ends with either a newer list or that token.
        listed = CancellationTokenSource.CreateLinkedTokenSource(Gone);
        scrollRect.Content.RemoveChildren();
        scrollRect.ScrollTo(0);
        subThemeNameLabel.Text = subTitle;
        ratioIcon.Active = false;
        return listed.Token;
    }
}
