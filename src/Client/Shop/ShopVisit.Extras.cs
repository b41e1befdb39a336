/*
 * Opens what accompanies a theme: its story layer, its movie layer, external web pages and the
 * how-to page for its kind of store. A missing id, an empty address or an unlisted store type
 * opens nothing and raises no error, so callers pass on what the theme holds without checking it
 * first. The story alone reports back to its caller, through a callback that ends up in one local
 * function whether or not a layer was opened.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

// What a theme shows beside its goods: story, movie, web pages, and how its kind of store works.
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

    /// <param name="onFinish">Also runs if there is no such story; not if the player has left the shop.</param>
    void PlayStory(string storyId, IReadOnlyList<Coordinate>? avatarCoordinates, Action? onFinish = null)
    {
        PlayAsync().Forget(Gone);

        async Task PlayAsync()
        {
            // Both the story entry and a layout list read from its JSON are needed; if either is
            // null, Finish runs at once, so a caller that waits for the story still goes on.
            if (Master.ShopStory.GetOrDefault(storyId) is { } story && AvatarLayoutList.FromJson(story.LayoutJson) is { } layouts)
            {
                var layer = await OpenAsync<ShopStoryLayer>();
                layer.Play(story.ImageUrl, story.Text, avatarCoordinates, layouts, Finish);
            }
            else Finish();
        }

        void Finish()
        {
            // Tested when the story ends, not when it starts, because the player may leave the
            // shop while the layer is playing.
            if (!Gone.IsCancellationRequested) onFinish?.Invoke();
        }
    }

    async Task OpenMovie(int themeId, string url, string title)
    {
        // The address is tested first, so a theme without a movie never reaches the model's check.
        if (url == "" || !await Model.CanPlayMovie(themeId)) return;

        var layer = await OpenAsync<ShopMovieLayer>();
        // The music pauses only once the layer is open; the matching unpause is handed to the
        // layer as its callback, so a failed opening leaves the music running.
        App.Sound.PauseBgmLoop();
        layer.Setup(url, title, App.Sound.UnpauseBgmLoop);
    }

    public void OpenWebView(string url)
    {
        if (url != "") Service.ItemDetail.OpenWebViewPopup(ExternalUrlPage.Unknown, url);
    }

    void OpenAnnounce(StoreType storeType)
    {
        // Store types missing from HowToPages have no page, and none is opened before the tutorial
        // is completed.
        if (UserModel.Tutorial.Completed && HowToPages.TryGetValue(storeType, out var flag)) Service.Tutorial.OpenHowto(flag);
    }
}
