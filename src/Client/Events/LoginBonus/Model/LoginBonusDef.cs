namespace Varnel.Ostrel.Events;

/// <summary>The letters of boards' schedules and of their cells.</summary>
public static class LoginBonusDef
{
    public const string ScheduleTypeMonthly = "M", ScheduleTypeWeekly = "W", ScheduleTypePeriod = "P", ScheduleTypeBeginner = "B";
    public const string RewardTypeSpecial = "S", RewardTypeNormal = "N", RewardTypeRare = "R";
}
