namespace Varnel.Ostrel;

/// <summary>Most things that can't be saved or bought on a full disk fail with a message of their own, which wouldn't help the player.</summary>
public static class DiskSpace
{
    public const string TooLittle = "ディスクの空き容量が足りません。\n空きを作ってからもう一度お試しください。";

    /// <summary>What to tell the player of a failure.</summary>
    public static string Explain(string failure) => Files.IsDiskFull ? TooLittle : failure;
}
