namespace Varnel.Ostrel.Billing;

public static class VipDefine
{
    /// <summary>How far the list's background moves while the player tries items on.</summary>
    public const float kVipTryingBgOffset = 200;

    /// <summary>Begins the scene's parameter; the month's id follows.</summary>
    public const string MonthParameter = "vip_month_id=";
}
