namespace Varnel.Ostrel.Settings;

/// <summary>The hours of each day in which notifications are held back; the end is no part of them.</summary>
public sealed class BlockTimeData
{
    public int StartAtHr { get; set; }
    public int StartAtMin { get; set; }
    public int EndAtHr { get; set; }
    public int EndAtMin { get; set; }
}
