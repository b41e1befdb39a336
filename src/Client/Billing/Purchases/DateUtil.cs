namespace Varnel.Ostrel.Billing;

public static class DateUtil
{
    /// <summary>Unix seconds by the device's clock: the journal is read before the server has told its time.</summary>
    public static long getCurrenctnixTime() => (long)(Time.UtcNow - DateTime.UnixEpoch).TotalSeconds;
}
