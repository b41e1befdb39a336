using System.Diagnostics;
using Desktop;
using Varnel.Ostrel.Proto.Content;

namespace Bench;

/// <summary>
/// A character's photo in every pose, each shot a second time so that its bundles are cached. The frames in which a pose settles follow
/// each other at once, and nothing is painted but the photo, as behind the viewer.
/// </summary>
static class PhotoShooting
{
    public static int Run() => Playing.After(["enter", "unlock", "step 2"], drive =>
    {
        drive.Phone.Paints = false;
        List<double> clock = [], thread = [];
        foreach (var pose in drive.World.Content.All<PoseBook>()[0].Poses)
        {
            Shoot();
            var (onClock, onThread) = Shoot();
            clock.Add(onClock);
            thread.Add(onThread);

            (double, double) Shoot()
            {
                var story = PhotoWords.NewStory(drive, "kon", pose.Info.Id, PhotoWords.CompanionIn(pose));
                drive.Phone.Run(1);
                var watch = Stopwatch.StartNew();
                var begun = FrameTimes.ThreadTime();
                PhotoWords.Shoot(drive, story).Destroy();
                return (watch.Elapsed.TotalMilliseconds, FrameTimes.ThreadTime() - begun);
            }
        }

        Console.WriteLine($"{$"{clock.Count} photos, ms",-24}{"median",8}{"p90",8}{"worst",8}");
        Print("by the clock", clock);
        Print("main thread", thread);
    });

    static void Print(string what, List<double> times)
    {
        times.Sort();
        Console.WriteLine($"{what,-24}{times[times.Count / 2],8:0}{times[times.Count * 9 / 10],8:0}{times[^1],8:0}");
    }
}
