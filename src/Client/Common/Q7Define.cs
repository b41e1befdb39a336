/*
 * Gathers fixed values for the rest of the program; all are compile-time constants except
 * iOSVersion, a method that returns 0 on each call.
 */
namespace Varnel.Ostrel;

public static class Q7Define
{
    public const int Q7_NONE = -1;
    public const string Language = "ja";
    public const string Location = "JP";
    public const int Q7_RELEASE_YEAR = 2020;
    public const string CurrencyVozi = "vozi";
    public const string CurrencyZorido = "zorido";
    public const string CurrencyTicket = "ticket";
    public const string VoziItemId = "0000-1-1-CH", ZoridoItemId = "0000-1-2-CK";
    public const int MAX_AVORINNUM = 2;

    public static int iOSVersion() => 0;
}
