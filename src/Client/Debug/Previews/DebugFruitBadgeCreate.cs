/*
 * Runs the badge presentation for a tree from the debug tools. Show starts one run at a time: it
 * opens the stage, asks for confirmation, plays or closes, then waits for the stage to close. The
 * isShow flag blocks further runs until the cleanup has finished.
 */
namespace Varnel.Ostrel.Develop;

using Varnel.Ostrel.Master;
using Varnel.Ostrel.Outfit;
using Varnel.Ostrel.Proto.Master;
using Varnel.Ostrel.Visit;

/// <summary>Plays the making of a tree's badge, without making one.</summary>
public sealed class DebugFruitBadgeCreate(
    LayerHandler layerHandler, AssetHandler assetLoader, IUserFashionModel fashionModel, ITreeMasterHolder treeMaster)
{
    const double RestTime = 1;

    bool isShow;

    /// <summary>Does nothing for an unknown tree, and until a second after the last presentation.</summary>
    public void Show(string treeId)
    {
        if (!isShow && treeMaster.GetOrDefault(treeId) is { } tree) ShowDebugAsync(tree).Forget();
    }

    async Task ShowDebugAsync(TreeMasterItem tree)
    {
        FruitBadgeCreateLayer? stage = null;
        // Set before the first await, so a second Show in the meantime is ignored.
        isShow = true;
        try
        {
            stage = await layerHandler.OpenAsync<FruitBadgeCreateLayer>();
            await stage.SetupAsync(fashionModel.GetCoordinatesEmptyHanded());

            var confirm = await layerHandler.OpenAsync<FruitBadgeCreateConfirm>();
            // Works on a copy, so the price of zero stays out of the shared master data.
            var free = new TreeMasterItem(tree) { NeedFruit = 0 };
            if (await confirm.AskAsync(new(free, HavingFruitAmount: 0, BadgeAmount: 0, IsMyCollection: true)))
                await PlayDebugAsync(stage, tree);
            else stage.Close();

            await stage.WaitClosedAsync();
            await Wait.Seconds(RestTime);
        }
        finally
        {
            // After an error the stage may still be open; it is closed here so that the next run
            // starts fresh.
            stage.Live()?.Close(force: true);
            isShow = false;
        }
    }

    async Task PlayDebugAsync(FruitBadgeCreateLayer stage, TreeMasterItem tree)
    {
        Sprite? badge;
        // The loading hold covers both loads and ends before the animation plays.
        using (await layerHandler.HoldLoadingAsync())
        {
            await stage.PreloadAnimationAsync(assetLoader.Animation);
            badge = await assetLoader.Sprite.LoadIconAsync(IconType.Badge, IconSize.L, tree.BadgeId, variant: "").FirstOrDefaultAsync();
        }
        // The stage may have closed during the loads.
        stage.Live()?.PlayCreate(badge);
    }
}
