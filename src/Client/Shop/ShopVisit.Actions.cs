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
        if (themes.TryGetValue(theme.StoreType, out var flow)) StartFaded(() => flow.OpenAsync(theme, status));
    }

    /// <summary>Does what all themes have in common, and leaves the rest to the flow of the theme on show.</summary>
    public void OnSelectAction(string key, string value)
    {
        var flag = value.Equals("true", StringComparison.OrdinalIgnoreCase);
        switch (key)
        {
            case "close" when value == "": StartFaded(ShowListsAsync); break;
            case "close": StartFaded(() => ReturnToStoreAsync(value)); break;
            case "opened" when Enum.TryParse<StoreType>(value, out var type): OpenAnnounce(type); break;
            case "header_show": Headers.SetShown(flag); break;
            case "header_front" or "header_extra_front": Headers.MoveFront(withButtons: !flag); break;
            case "header_buttons": Headers.PlaceButtons(); break;
            case "story" when page is not null: PlayStoryAsync(page).Forget(Gone); break;
            case "isLock": OpenLockedPopup(page?.Lock).Forget(Gone); break;
            default: page?.Flow.OnAction(key, value); break;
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
