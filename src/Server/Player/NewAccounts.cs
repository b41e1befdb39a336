namespace Varnel.Ostrel.Server.Player;

using Varnel.Ostrel.Server.World;

/// <summary>
/// Accounts that nobody has entered yet. Any program on this machine can ask for one, so only the latest are kept, and not for ever.
/// </summary>
static class NewAccounts
{
    const int Most = 20;
    const long Life = 7 * Time.Day;

    /// <summary>A device that never got its account, since the reply was lost or the program killed, asks again.</summary>
    public static AccountState? Find(Call call, string deviceId) =>
        deviceId == "" ? null : All(call).FirstOrDefault(account => account.DeviceId == deviceId);

    public static void Tidy(Call call)
    {
        var waiting = All(call).OrderByDescending(account => account.Owner).ToList();
        var kept = waiting.Take(Most).Where(account =>
            account.DeviceId.Length <= World.LargestOpenRequest && call.Now < call.EndOf(account.CreatedAt, Life));
        call.DeleteAll([.. waiting.Except(kept).Select(account => account.Owner)]);
    }

    static IEnumerable<AccountState> All(Call call) =>
        call.All<AccountState>().Where(account => account is { SignedInAt: 0, Withdrawn: false, DeviceId: not "" });
}
