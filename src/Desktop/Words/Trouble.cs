namespace Desktop;

using Varnel.Ostrel.Server.World;

/// <summary>
/// Troubles random play: now and then a call is refused, a reply lost, the line slow, the server away for a while, or the clock leaps.
/// </summary>
sealed class Trouble(Drive drive, int seed)
{
    /// <summary>In moves of the player.</summary>
    const int MeanPause = 15, LongestOutage = 12;

    /// <summary>In seconds.</summary>
    const int LongestDelay = 8;

    static readonly string[] Leaps = ["10m", "3h", "1d", "7d", "30d"];

    readonly Random random = new(seed);

    /// <summary>Moves until the server comes back.</summary>
    int outage;

    /// <summary>After each move.</summary>
    public void Go()
    {
        if (outage > 0 && --outage == 0) Drive.Await(drive.Game.StartServerAsync);
        if (outage > 0 || random.Next(MeanPause) > 0) return;

        switch (random.Next(5))
        {
            case 0:
                drive.Mishaps.Plan(Mishaps.Any, Mishap.Refused);
                break;
            case 1:
                drive.Mishaps.Plan(Mishaps.Any, Mishap.ReplyLost);
                break;
            case 2:
                Clock.Pass(drive, Leaps[random.Next(Leaps.Length)]);
                break;
            case 3:
                drive.Delays[Mishaps.Any] = random.Next(LongestDelay);
                break;
            default:
                drive.Allow("AssetLoadError");
                Drive.Await(drive.Game.StopServerAsync);
                outage = random.Next(1, LongestOutage);
                break;
        }
    }

    public void End()
    {
        drive.Delays.Clear();
        drive.Mishaps.Cancel(Mishaps.Any);
        if (outage > 0) Drive.Await(drive.Game.StartServerAsync);
    }
}
