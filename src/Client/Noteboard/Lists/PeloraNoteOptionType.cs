namespace Varnel.Ostrel.Noteboard;

/// <summary>What the option menu of a page or comment can offer.</summary>
public enum PeloraNoteOptionType
{
    None,
    DeletePage,
    Pin,
    UnPin,
    Lock,
    UnLock,
    ReportPage,
    DeleteComment = 9,
    ReportComment = 11,
    CopyTitle,
    CopyComment,
    Duplicate,
    AddConcealmentWordFromTitle,
    AddConcealmentWordFromText,
    OpenProfile,
    EditNote,
}
