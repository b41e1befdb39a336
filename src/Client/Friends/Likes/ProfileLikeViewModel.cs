namespace Varnel.Ostrel.Friends;

/// <param name="RollUp">How much the total has grown since the last look.</param>
public sealed record ProfileLikeViewModel(int TotalCount, int TodayCount, int YesterdayCount, int RollUp);
