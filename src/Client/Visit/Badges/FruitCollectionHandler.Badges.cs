/*
 * Turns the player's fruit into a badge on the server and lets the player wear it.
 * CreateBadgeAsync leads: it opens the stage, asks for confirmation, sends the request, plays the
 * presentation and then hands the new badge to the detail sheet if that is still open.
 * ChangeBadgeAsync follows for a player who wears none, and also answers the sheet's own button. A
 * live tutorial process is told of the steps on the way.
 */
namespace Varnel.Ostrel.Visit;

using Varnel.Ostrel.Items;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Proto.Master;

// Turning fruit into a badge, and wearing it on the profile.
partial class FruitCollectionHandler
{
    const double FirstBadgeDelay = 1;

    async Task CreateBadgeAsync(TreeMasterItem tree, FruitBadgeDetail detail)
    {
        // While this layer exists, FruitChanges lets nothing through, so the book doesn't give
        // away the new badge early.
        var stage = await OpenAsync<FruitBadgeCreateLayer>();
        await stage.SetupAsync(UserModel.Fashion.GetCoordinatesEmptyHanded()).WaitAsync(Gone);
        var confirm = await OpenAsync<FruitBadgeCreateConfirm>();
        tutorialProcess.Live()?.GuideConfirm(confirm);
        // The request is sent only after a yes. A refusal and a failed request end alike: the
        // tutorial is dropped and the stage closed.
        if (!await confirm.AskAsync(RowOf(tree, isMine: true)) || !await TryCreateBadgeAsync(tree))
        {
            tutorialProcess?.Dispose();
            stage.Close();
            return;
        }

        // Animation and picture are loaded before the presentation starts, so it needn't wait
        // midway.
        var picture = await LoadPresentationAsync(stage, tree.BadgeId);
        stage.PlayCreate(picture);
        Service.QuestNotice.CheckProgress();
        await stage.WaitClosedAsync(Gone);

        // The item changes came while FruitChanges was muted, so the list has to be redrawn by
        // hand.
        UpdateCollection(isResetScrollPosition: false);
        if (detail.Live() != null) await ShowNewBadgeAsync(tree, detail, picture);
    }

    async Task<bool> TryCreateBadgeAsync(TreeMasterItem tree)
    {
        var request = new CreateFruitBadgeRequest { FruitId = tree.FruitId };
        // Without a reply the local items stay untouched.
        if (await Network.TryCallAsync(to => new Fruits.FruitsClient(to).CreateFruitBadgeAsync(request)) is not { } reply) return false;

        // The used fruit goes in negated: if 5 were used, its entry is -5.
        UpsertItemData[] changes =
            [new(reply.CreatedBadge.ItemId, reply.CreatedBadge.Qty), new(reply.UsedFruit.ItemId, -reply.UsedFruit.Qty)];
        UserModel.OwnItem.Upsert(changes);
        if (tutorialProcess.Live() is { } guide) await guide.UpdateFlagAsync();
        return true;
    }

    /// <summary>The badge's picture, or null if it can't be had. The badge is made all the same.</summary>
    async Task<Sprite?> LoadPresentationAsync(FruitBadgeCreateLayer stage, string badgeId)
    {
        using var indicator = await LayerHandler.HoldLoadingAsync();
        await stage.PreloadAnimationAsync(assetHandler.Animation).WaitAsync(Gone);
        // A sequence that ends without a picture gives null.
        return await assetHandler.Sprite.LoadIconAsync(IconType.Badge, IconSize.L, badgeId, variant: "")
            .FirstOrDefaultAsync(null, Gone);
    }

    /// <summary>A player who wears no badge yet is asked to wear this one.</summary>
    async Task ShowNewBadgeAsync(TreeMasterItem tree, FruitBadgeDetail detail, Sprite? picture)
    {
        var wearsNone = UserModel.Account.BadgeId == "";
        detail.MoveFront();
        detail.SetBadge(RowOf(tree, isMine: true), picture);
        detail.UpdateChangeBadgeButton(wearsNone ? ChangeBadgeButtonState.Disable : ChangeBadgeButtonState.Active);

        // The end of the guide takes the place of the one-second pause. That pause is bound to the
        // sheet, so closing it calls off the question too.
        if (tutorialProcess.Live() is { } guide) await guide.EndAsync();
        else if (wearsNone) await Wait.Seconds(FirstBadgeDelay, detail.Gone);

        if (wearsNone) await ChangeBadgeAsync(tree.BadgeId, detail);
    }

    async Task ChangeBadgeAsync(string badgeId, FruitBadgeDetail detail)
    {
        var popup = await OpenAsync<FruitBadgeChangePopupLayer>();
        // False both when the player declines and when the profile update fails; either way the
        // button becomes usable again.
        var isChanged = await popup.AskAsync(UserModel.Account.BadgeId, badgeId)
            && await UserModel.Account.UpdateProfileBadgeAsync(badgeId);
        detail.Live()?.UpdateChangeBadgeButton(isChanged ? ChangeBadgeButtonState.Grayout : ChangeBadgeButtonState.Active);
        if (isChanged) Service.Header.AddToast(ToastType.Check, "プロフィールのバッジを変更しました", ToastTag.ChangedBadge);
    }
}
