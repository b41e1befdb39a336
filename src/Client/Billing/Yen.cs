/*
 * Formats yen amounts alike in every device culture: 1200 becomes ￥1,200.
 */
namespace Varnel.Ostrel.Billing;

using System.Globalization;

static class Yen
{
    public static string Amount(int yen) => yen.ToString("#,0", CultureInfo.InvariantCulture);

    public static string Price(int yen) => $"￥{Amount(yen)}";
}
