namespace Varnel.Ostrel.Home;

/// <summary>What the layout editor's buttons ask of the scene.</summary>
public enum LayoutAction
{
    Close, Apply, Filter, Reset, Undo,
    CoordSave, CoordDelete, CoordReload, CoordGroupEdit,
    SpringPause, SpringResume, ShowUi, HideUi,
    SavePhotoLocal, ZoomMode, PelorinOnOff,
}
