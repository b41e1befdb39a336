namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;
using Varnel.Ostrel.Tutorial;

// What the player does: a tap on a theme, or an action that a theme's screen reports.
partial class ShopVisit
{
    static readonly Dictionary<StoreType, TutorialFlag> HowToPages = new()
    {
        [StoreType.LuckyBag] = TutorialFlag.OpenLuckyBag,
        [StoreType.BrandStore] = TutorialFlag.OpenCartShop,
        [StoreType.LuckyBagQuenlow] = TutorialFlag.OpenQuenlowLuckyBag,
        [StoreType.BrandStoreCart] = TutorialFlag.OpenCartShop,
        [StoreType.BrandStoreSingle] = TutorialFlag.OpenSingleShop,
        [StoreType.LuckyBagChoice] = TutorialFlag.OpenChoiceLuckyBag,
    };

    /// <param name="status">The kind of list in which it was chosen.</param>
    public void OnSelectTheme(ThemeItem theme, LootBoxStatusType status)
    {
        if (themes.TryGetValue(theme.StoreType, out var flow)) StartFaded(() => flow.OpenAsync(theme, status));
    }

    /// <summary>Does what all themes have in common, and leaves the rest to the flow of the theme on show.</summary>
    public void OnSelectAction(ShopAction action)
    {
        switch (action)
        {
            case ShopAction.Close: LeaveTheme(); break;
            case ShopAction.Opened when page is not null: GreetAsync(page).Forget(Gone); break;
            case ShopAction.ShowHeaders headers: Headers.SetShown(headers.Show); break;
            case ShopAction.RaiseHeaders headers: Headers.MoveFront(headers.WithButtons); break;
            case ShopAction.PlaceHeaderButtons: Headers.PlaceButtons(); break;
            case ShopAction.PlayStory when page is not null: PlayStoryAsync(page).Forget(Gone); break;
            case ShopAction.ExplainLock: OpenLockedPopup(page?.Lock).Forget(Gone); break;
            default: page?.Flow.OnAction(action); break;
        }
    }

    public void OpenWebView(string url)
    {
        if (url != "") Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Unknown, url);
    }

    Task ReturnToStoreAsync(string storeId)
    {
        CloseTheme();
        return Stores.OpenDirectlyAsync(storeId);
    }

    /// <summary>Ends as the story begins to close, or at once if there is none.</summary>
    async Task PlayStoryAsync(ThemePage theme)
    {
        if (Master.ShopStory.GetOrDefault(theme.StoryId) is not { } story) return;
        if (AvatarLayoutList.FromJson(story.LayoutJson) is not { } layouts) return;

        var layer = await OpenAsync<ShopStoryLayer>();
        await Callbacks.WaitAsync(done => layer.Play(story.ImageUrl, story.Text, theme.StoryOutfits, layouts, done), Gone);
    }

    /// <summary>Offers in passing, and only once, what explains the kind of store, or from the next visit on the theme's story.</summary>
    async Task GreetAsync(ThemePage theme)
    {
        // Behind the cover a hasty tap would send the words away unseen.
        await Wait.Until(() => !IsOnShow() || !AreScreensChanging, Gone);
        if (!IsOnShow() || OpenAnnounce(theme.Headers.Kind) || Master.ShopStory.GetOrDefault(theme.StoryId) is null) return;
        if (!Model.NeedShowStory(theme.Id, theme.Headers.Kind, theme.Status) || theme.SkipsStory) return;

        var hint = await OpenAsync<TutorialHint>();
        Place(hint);
        if (await hint.OfferAsync($"<b>{theme.Name}</b>のお話があります") && IsOnShow()) await PlayStoryAsync(theme);

        bool IsOnShow() => Selector == theme.Selector;
    }

    void Place(TutorialHint hint)
    {
        if (page?.Flow.HintTop is { } top) hint.MoveTo(top);
    }

    /// <summary>Offers what explains a kind of store. False if there is nothing to tell, or the player has heard it.</summary>
    bool OpenAnnounce(StoreType storeType)
    {
        var tutorial = UserModel.Tutorial;
        if (!tutorial.Completed || !HowToPages.TryGetValue(storeType, out var flag) || tutorial.IsCompleted(flag)) return false;

        Service.Tutorial.OfferHowto(flag, Place);
        return true;
    }

    async Task OpenLockedPopup(LockedPageInfo? info)
    {
        if (info is null || await OpenOnceAsync<LootboxInvitationPopup>() is not { } popup) return;

        popup.Setup(OpenWebView, info, Master.Item.GetOrDefault(info.InvitationId)?.Name ?? "");
    }
}
