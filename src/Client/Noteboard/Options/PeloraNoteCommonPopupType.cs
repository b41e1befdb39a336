/*
 * Selects the question or notice to put up, such as the confirmation before a page is deleted.
 */
namespace Varnel.Ostrel.Noteboard;

public enum PeloraNoteCommonPopupType
{
    NoteMax,
    LockPage,
    UnLockPage,
    PinPage,
    UnPinPage,
    ClipPage,
    UnClipPage,
    DeletePage,
    DeleteComment,
    ReportPage,
    ReportComment,
    EditingPage,
    ShowComment,
    HideComment,
    ClearComment,
    OverwriteConfirmation,
}
