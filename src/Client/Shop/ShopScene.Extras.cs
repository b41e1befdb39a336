/*
 * Opens what accompanies a theme: its story, its movie, web pages and the guide to its kind of
 * store. Other parts of the scene call these methods when a screen reports an action or opens.
 * Each one does nothing, or goes straight on, if there is nothing to show.
 */
namespace Varnel.Ostrel.Shop;

using Varnel.Ostrel.Avatar;
using Varnel.Ostrel.Proto;

// What a theme shows beside its goods: story, movie, web pages, and how its kind of store works.
partial class ShopScene
{
    /// <summary>
    /// A kind without an entry has no guide, and OpenAnnounce then does nothing.
    /// </summary>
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
        // Read once, so that the task and Finish test the token of this visit, whatever Left
        // returns later.
        var left = Left;
        PlayAsync().Forget(left);

        async Task PlayAsync()
        {
            // Without a story or a readable layout nothing is awaited, so onFinish runs before
            // PlayStory returns.
            if (Master.ShopStory.GetOrDefault(storyId) is { } story && AvatarLayoutList.FromJson(story.LayoutJson) is { } layouts)
            {
                var layer = await OpenAsync<ShopStoryLayer>();
                layer.Play(story.ImageUrl, story.Text, avatarCoordinates, layouts, Finish);
            }
            else Finish();
        }

        void Finish()
        {
            if (!left.IsCancellationRequested) onFinish?.Invoke();
        }
    }

    async Task OpenMovie(int themeId, string url, string title)
    {
        // An empty address ends here before the model is asked.
        if (url == "" || !await model.CanPlayMovie(themeId)) return;

        var layer = await OpenAsync<ShopMovieLayer>();
        // Paused only once the layer is open, so a failed opening leaves the music playing. The
        // layer is given the call that resumes it.
        SoundHandler.PauseBgmLoop();
        layer.Setup(url, title, SoundHandler.UnpauseBgmLoop);
    }

    void OnSelectWebView(string url)
    {
        if (url != "") OpenWebView(ExternalUrlPage.Unknown, url);
    }

    void OpenWebView(ExternalUrlPage page, string url = "") => Service.ItemDetail.OpenWebViewPopup(page, url);

    void OpenAnnounce(StoreType storeType)
    {
        if (UserModel.Tutorial.Completed && HowToPages.TryGetValue(storeType, out var flag)) Service.Tutorial.OpenHowto(flag);
    }

    /// <summary>
    /// Takes the first image that the loader yields, or null if it ends without one.
    /// </summary>
    Task<Sprite?> LoadIconAsync(IconType iconType, IconSize iconSize, string id) =>
        AssetLoader.Sprite.LoadIconAsync(iconType, iconSize, Master.Item.GetAlternativeId(id), "").FirstOrDefaultAsync();
}
