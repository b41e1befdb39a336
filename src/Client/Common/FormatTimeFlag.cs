namespace Varnel.Ostrel;

[Flags]
public enum FormatTimeFlag
{
    None = 0,

    /// <summary>Below the smallest unit "0分" or "0秒" is shown in place of "まもなく".</summary>
    OmitUnderMessage = 1,

    /// <summary>Leaves out "あと".</summary>
    OmitHead = 2,

    /// <summary>Far times are shown as a date.</summary>
    ShowDateOverDay = 4,
}
