namespace Varnel.Ostrel.Inventory;

using System.Globalization;

public static class NumberText
{
    /// <summary>"12,345", whatever the device's language.</summary>
    public static string ToGrouped(this int number) => number.ToString("n0", CultureInfo.InvariantCulture);
}
