/*
 * Turns the keys of the buttons into work of the scene, and explains the light and zoom switches
 * the first time they are used. OnAction starts the matching task without waiting for it. Changes
 * of an outfit go through ChangeOutfitAsync, which drops them while another change runs, and a key
 * whose guard fails has no effect.
 */
namespace Varnel.Ostrel.Dressup;

using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Tutorial;

// The buttons of the main bar and of the side menu.
public sealed partial class DressupScene
{
    void OnAction(string key)
    {
        switch (key)
        {
            case "close": Run(key, OnClickCloseAsync); break;
            case "apply": Run(key, OnClickApplyAsync); break;
            case "setting": Run(key, OnClickSettingAsync); break;
            case "filter": OpenFilter(model, showsThemes: footerHandler.Current.Main == MainCategory.THEME, ShowFiltered); break;
            // While a tab shows both avatars there is nothing to swap, and OnSelectAvorin would
            // jump to the clothes tab instead.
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
        // The offset is stored again after the reset because ChangeDetailCategoryAsync takes the
        // list's position from the model.
        model.SaveScrollPositionY(footerHandler.Current, ShownList?.Content.Shift.Y ?? 0);
        ChangeDetailCategoryAsync(footerHandler.Current, direction: 0).Forget(Left);
    }

    void SwitchLight(bool isOn)
    {
        mainLayer.SwitchLight(isOn);
        ExplainOnceAsync(TutorialFlag.DressupLightOff, process => process.StartLightOff()).Forget(Left);
    }

    void SwitchZoom(bool canZoom)
    {
        mainLayer.ChangeZoomMode(canZoom, isPelorinAnimation: true);
        ExplainOnceAsync(TutorialFlag.DressupZoomIn, process => process.StartZoomIn()).Forget(Left);
    }

    async Task ExplainOnceAsync(TutorialFlag flag, Func<DressupProcess, Task> explain)
    {
        if (tutorialMode || UserModel.Tutorial.IsCompleted(flag)) return;

        await explain(new DressupProcess(LayerHandler).AddTo(stay!));
        // Marked only once the explanation has run to its end, so one that throws leaves the flag
        // as it was.
        Service.Tutorial.MarkSeen(flag);
    }
}
