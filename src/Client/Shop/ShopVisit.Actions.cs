namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Gacha;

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
        if (!themes.TryGetValue(theme.StoreType, out var flow)) return;

        Start(() =>
        {
            if (status != LootBoxStatusType.Normal) Headers.Show(Headers.View with { Currency = null });
            return FadeAsync(() => flow.OpenAsync(theme, status));
        });
    }

    /// <summary>Does what all themes have in common, and leaves the rest to the flow of the theme on show.</summary>
    public void OnSelectAction(ShopAction action)
    {
        switch (action)
        {
            case ShopAction.Close: LeaveTheme(); break;
            case ShopAction.Opened when page is not null: OpenAnnounce(page.Headers.Kind); break;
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

    /// <summary>Explains a kind of store at the first visit.</summary>
    void OpenAnnounce(StoreType storeType)
    {
        if (UserModel.Tutorial.Completed && HowToPages.TryGetValue(storeType, out var flag)) Service.Tutorial.OpenHowto(flag);
    }

    async Task OpenLockedPopup(LockedPageInfo? info)
    {
        if (info is null || await OpenOnceAsync<LootboxInvitationPopup>() is not { } popup) return;

        popup.Setup(OpenWebView, info, Master.Item.GetOrDefault(info.InvitationId)?.Name ?? "");
    }
}
