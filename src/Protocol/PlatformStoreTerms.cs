namespace Varnel.Ostrel.Proto.Platform;

using Google.Protobuf;

/// <summary>What the game, its server and the platform's store agree on.</summary>
public static class PlatformStoreTerms
{
    public const string Package = "jp.varnel.ostrel";

    /// <summary>Names the store's customer in each request. A device is one customer, whoever plays on it.</summary>
    public const string CustomerHeader = "Store-Customer";

    public static bool IsWeeklyPass(string productId) => productId is "pass_weekly" or "pass_weekly_ios";

    /// <summary>What a receipt claims, or null if the text is none. Only the server can tell whether it is true.</summary>
    public static Receipt? Read(string receipt)
    {
        if (receipt.Split('.') is not [var claims, not ""]) return null;

        try
        {
            return Receipt.Parser.ParseFrom(Convert.FromBase64String(claims));
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            return null;
        }
    }
}
