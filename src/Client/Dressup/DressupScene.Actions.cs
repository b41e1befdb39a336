namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// The buttons of the main bar and of the side menu.
public sealed partial class DressupScene
{
    const float HintTop = 96;

    void OnAction(string key)
    {
        switch (key)
        {
            case "close": Run(key, OnClickCloseAsync); break;
            case "apply": Run(key, OnClickApplyAsync); break;
            case "setting": Run(key, OnClickSettingAsync); break;
            case "filter": OpenFilter(model, showsThemes: footerHandler.Current.Main == MainCategory.THEME, ShowFiltered); break;
            case "swap" when SelectedAvorin != null: OnSelectAvorin(OtherAvorinIndex); break;
            case "reset": ChangeOutfitAsync(SelectedAvorin, ResetCoordinateAsync).Forget(Left); break;
            case "undo": ChangeOutfitAsync(SelectedAvorin, UndoCoordinateAsync).Forget(Left); break;
            case "save" when !updateTaskRunning: Run(key, SaveCoordinateRequestAsync); break;
            case "edit_coord_group": Run(key, coordHandler.OpenEditLayerAsync); break;
            case "coord_delete" when footerHandler.Current.Main == MainCategory.COORDBOOK:
                coordHandler.ToggleCoordinateDeleteMode();
                footerHandler.MainFooter.ShowDeleteMode(model.CoordDeleteMode);
                break;
        }
    }

    void ShowFiltered()
    {
        footerHandler.MainFooter.SetValidFilter(model.SortingParam.IsValidFilter);
        model.ResetScrollPositionY();
        ShownList?.ScrollTo(0);
        ChangeDetailCategoryAsync(footerHandler.Current, direction: 0).Forget(Left);
    }

    void SwitchLight(bool isOn)
    {
        mainLayer.SwitchLight(isOn);
        ExplainOnceAsync(
            TutorialFlag.DressupLightOff, "お部屋の<b>明るさ</b>を切り替えました", new DressupProcess(LayerHandler).StartLightOff).Forget(Left);
    }

    void SwitchZoom(bool canZoom)
    {
        mainLayer.ChangeZoomMode(canZoom, isPelorinAnimation: true);
        ExplainOnceAsync(
            TutorialFlag.DressupZoomIn, "アイテムを<b>細部まで</b>見られます", new DressupProcess(LayerHandler).StartZoomIn).Forget(Left);
    }

    /// <summary>The words lie over the shelves, and leave the avatars free.</summary>
    async Task ExplainOnceAsync(TutorialFlag flag, string offer, Func<Observable<bool>> explain)
    {
        if (!tutorialMode && await Service.Tutorial.OfferOnceAsync(flag, offer, hint => hint.MoveTo(HintTop)))
            await explain().FirstAsync(Left);
    }
}
