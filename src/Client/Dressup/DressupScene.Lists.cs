/*
 * Fills the upper half of the screen for the chosen tab. ChangeCategory saves the old list's
 * offset, sets which avatar is selected and works out the slide, then ChangeDetailCategoryAsync
 * closes the views of other tabs and opens the new content. Views and the book load
 * asynchronously, so the current tab is checked again before they are shown. A flick leaves its
 * direction in flickDirection, which ChangeCategory uses once and clears.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Outfit;
using static MainCategory;
using ClosetList = (MainCategory Main, Outfit.DetailCategory Detail);

// What the upper half of the screen shows for each tab, and the gestures that lead through it.
public sealed partial class DressupScene
{
    /// <summary>
    /// The least time between two flicks that count, in the unit of Time.Now.
    /// </summary>
    const double FlickInterval = 0.3;

    // Each of these exists only while its tab is shown.
    DressupWearingView? wearingView;
    DressupThemeView? themeView;
    DressupBodyScaleView? bodyScaleView;

    /// <summary>The next list slides in the way of the flick that has led to it.</summary>
    int flickDirection;
    /// <summary>
    /// Negative infinity lets the first flick pass, whatever the clock says.
    /// </summary>
    double flickTime = double.NegativeInfinity;

    bool IsSliding => closetLayer.IsPlaying || coordHandler.CoordView.IsPlaying;

    /// <summary>
    /// The closet stays active behind the wearing and theme views, so they are asked first. The
    /// book's list is the answer only while the closet is hidden.
    /// </summary>
    ScrollView? ShownList => wearingView?.ScrollRect ?? themeView?.Layout.ScrollRect
        ?? (closetLayer.Node.Active ? closetLayer.ScrollRect : coordHandler.CoordView.ScrollRect);

    void ChangeCategory(ClosetList old, ClosetList next)
    {
        CloseFavoriteToggle();
        // Has to happen before the views are exchanged, while ShownList is still the old tab's
        // list.
        model.SaveScrollPositionY(old, ShownList?.Content.Shift.Y ?? 0);
        model.ExitForcelyCoordDeleteMode();
        mainLayer.ShowsHat = next.Main != CLOTHES;
        // Two tabs select both avatars; the others return to the one that was last selected by
        // itself.
        ChangeSelect(next.Main switch
        {
            WEARING => SelectType.Wearing,
            BODYSCALE => SelectType.BodyScale,
            _ => next.Main.SelectAvorin(lastAvorinIndex),
        });
        mainLayer.FollowOutfit();
        UpdateFooters();

        var direction = DirectionBetween(old, next);
        // Cleared once it is used, so that a later tap on a tab doesn't slide the way of an old
        // flick.
        flickDirection = 0;
        ChangeDetailCategoryAsync(next, direction).Forget(Left);
    }

    /// <summary>Hair sets and their parts are the same cells with other pictures, so they don't slide.</summary>
    int DirectionBetween(ClosetList old, ClosetList next)
    {
        if (old.Detail.IsHairType() && next.Detail.IsHairType()) return 0;
        if (flickDirection != 0) return flickDirection;

        return old.Main == next.Main
            ? model.DetailCategoryChangeDirection(old.Main, next.Main, old.Detail, next.Detail)
            : model.MainCategoryChangeDireciton(old.Main, next.Main);
    }

    async Task ChangeDetailCategoryAsync(ClosetList list, int direction)
    {
        // The book is left out here because OpenBookAsync hides the closet only when there is a
        // book to show.
        if (list.Main != COORDBOOK)
        {
            closetLayer.Node.Active = true;
            coordHandler.CoordView.Hide();
        }
        // A view whose tab stays is kept, for example when a filter renews the themes.
        if (list.Main != WEARING) CloseView(ref wearingView);
        if (list.Main != THEME) CloseView(ref themeView);
        if (list.Main != BODYSCALE) CloseView(ref bodyScaleView);

        var position = model.GetScrollPositionY(list);
        switch (list.Main)
        {
            case WEARING: await OpenWearingViewAsync(direction); break;
            case THEME: await OpenThemeViewAsync(direction, position); break;
            case BODYSCALE: await OpenBodyScaleViewAsync(direction); break;
            case COORDBOOK:
                closetLayer.ShowContent(content: null, direction);
                await OpenBookAsync(direction, position);
                break;
            default: closetLayer.UpdateListWithTopOffset(model.GetDisplayItems(list.Main, list.Detail), direction, position); break;
        }

        static void CloseView<T>(ref T? view) where T : AbstractSubLayer
        {
            view?.Close(force: true);
            // Being a ref, this empties the field itself, and ShownList and UpdateSelect then pass
            // over the closed view.
            view = null;
        }
    }

    /// <summary>Null if the player has gone on to another tab while the view was loading.</summary>
    async Task<T?> OpenViewAsync<T>(MainCategory tab) where T : AbstractSubLayer
    {
        var view = await OpenAsync<T>();
        if (footerHandler.Current.Main == tab) return view;

        view.Close(force: true);
        return null;
    }

    async Task OpenWearingViewAsync(int direction)
    {
        // The view may be the one already shown. Going on would add its bundles a second time.
        if (await OpenViewAsync<DressupWearingView>(WEARING) is not { } view || view == wearingView) return;

        wearingView = view;
        closetLayer.ShowContent(view.ScrollRect.Box, direction);
        foreach (var (number, avatar) in avorins)
        {
            // Each bundle enables the frame of its own avatar: (true, false) for number 1, (false,
            // true) for number 2.
            var items = model.GetWearingDisplayItems(avatar.Wearing.ToIds(), enableFrame: (number == 1, number == 2));
            view.Add(NameOf(number), UserModel.Account.PelorinThumb[number - 1], items, SelectItem);
        }
    }

    async Task OpenThemeViewAsync(int direction, float scrollPositionY)
    {
        var count = await CountThemesAsync(model);
        if (await OpenViewAsync<DressupThemeView>(THEME) is not { } view) return;
        if (view == themeView)
        {
            // The same view again, as after filtering: only the count is renewed, and the
            // callbacks from Setup stay in use.
            view.Layout.UpdateSource(count);
            return;
        }

        themeView = view;
        closetLayer.ShowContent(view.Layout.Box, direction);
        // A theme without items gives null, just like one that isn't found.
        view.Layout.Setup(
            count, scrollPositionY, index => model.GetDisplayThemeExceptCloakItem(index) is { Items.Length: > 0 } theme ? theme : null,
            model.IsCompleteTheme, SelectItem);
    }

    /// <summary>A book that was refused when the scene opened is asked for again. If it still is, its tab closes.</summary>
    async Task OpenBookAsync(int direction, float scrollPositionY)
    {
        if (!model.IsBookLoaded) await model.LoadCoordListAsync().WaitAsync(Left);
        // The player may have left the tab during the load, and the book must not cover what is
        // shown now.
        if (footerHandler.Current.Main != COORDBOOK) return;

        // Without a book the closet stays visible, and the footer moves on to the list of all
        // items.
        closetLayer.Node.Active = !model.IsBookLoaded;
        if (model.IsBookLoaded) coordHandler.OpenCoordView(direction, scrollPositionY);
        else footerHandler.UpdateSelect(ALL, DetailCategory.None);
    }

    async Task OpenBodyScaleViewAsync(int direction)
    {
        if (await OpenViewAsync<DressupBodyScaleView>(BODYSCALE) is not { } view || view == bodyScaleView) return;

        bodyScaleView = view;
        closetLayer.ShowContent(content: null, direction);
        view.Setup(avorins[1].GetBodyScale(), avorins[2].GetBodyScale(), OnClosetFlicked, UpdateBodyScaleValue);
        // The history is written when an edit begins, because UpdateBodyScaleValue only sets the
        // scale; one drag is thus one undo step. The subscription ends with the view.
        view.EditBegan.Subscribe(number => avorins[number].PushHistory()).AddTo(view);
        view.ShowNames(NameOf(1), NameOf(2));
    }

    /// <summary>
    /// An empty name is replaced by the avatar's number, such as 1人目 for index 1.
    /// </summary>
    string NameOf(int avorinIndex) => UserModel.Account.PelorinNames[avorinIndex - 1] is not "" and var name ? name : $"{avorinIndex}人目";

    void OnClosetFlicked(Vector2 direction)
    {
        // A flick is dropped while a list slides or too soon after the last: after one at 10.0,
        // another at 10.2 is ignored and one at 10.5 counts.
        if (characterCreate != null || IsSliding || Time.Now - flickTime < FlickInterval) return;

        // Set before UpdateSelect, so that the change of tab finds the direction.
        flickDirection = (int)direction.X;
        flickTime = Time.Now;
        var (main, detail) = model.GetNextCategory(footerHandler.Current.Main, footerHandler.Current.Detail, flickDirection);
        footerHandler.UpdateSelect(main, detail);
    }

    /// <summary>A drag on the stage moves the list behind it.</summary>
    void UpdateScroll(Vector2 step)
    {
        // ScrollTo keeps the sum within the ends: with content of 900 in a box of 600, an offset
        // of 280 and a step of 50 end at 300.
        if (ShownList is { Enabled: true } list) list.ScrollTo(list.Content.Shift.Y + step.Y);
    }

    /// <summary>So does a turn of the wheel.</summary>
    void TurnWheel(float notches)
    {
        if (ShownList is { Enabled: true } list) list.Wheel(notches);
    }
}
