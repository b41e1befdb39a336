/*
 * Measures frames while an album of a given size scrolls down and back. Run fills the album with
 * Fill, taps through the tabs to the list, and lets FrameTimes call a steering action before each
 * frame. That action shares the local stride, whose sign is the direction, so a turn made in one
 * frame holds for the next ones.
 */
using System.Numerics;
using Desktop;
using Engine;
using Varnel.Ostrel.Memories;
using Varnel.Ostrel.Proto.Content;
using Varnel.Ostrel.Server.Memories;

namespace Bench;

/// <summary>Scrolls down the player's own album and up again, for as long as it takes to pass 400 photos.</summary>
static class AlbumScrolling
{
    /// <summary>
    /// 1,000 frames of 40 units each make a way of about 40,000 units, down and up together.
    /// </summary>
    const int Frames = 1000;
    const float Stride = 40;

    public static int Run(int count) => Playing.After(["enter", "unlock", "step 2"], drive =>
    {
        Fill(drive, count);
        foreach (var button in new[] { "memoriesTab", "アルバム", "マイアルバム" }) drive.Driver.Tap(button);
        drive.Phone.Run(2);

        var list = drive.Provider.LayerHandler.Find<AlbumListLayer>()!.Node.Below<AlbumListLayout>()[0];
        var view = list.Node.Below<ScrollView>()[0];
        var stride = Stride;
        FrameTimes.PrintHeading();
        FrameTimes.Print(drive.Phone, $"album of {count}", eachFrame: true, frames: Frames, act: () =>
        {
            // Within one stride of the top it heads down. It turns back only when the view can't
            // advance and the list holds all photos, so an end reached while entries are still
            // missing doesn't turn it.
            if (view.Content.Shift.Y < Stride) stride = Stride;
            else if (!view.CanAdvance && list.Source.Count == count) stride = -Stride;
            // Set anew in each frame, as a distance per frame divided by the frame's length.
            view.Velocity = new Vector2(0, stride / (float)Headless.Frame);
        });
        if (list.Source.Count != count) throw new InvalidOperationException($"The album lists {list.Source.Count} of {count} photos");
    });

    /// <summary>Each photo is a file of its own, so that each must be fetched and decoded.</summary>
    static void Fill(Drive drive, int count)
    {
        var pose = drive.World.Content.All<PoseBook>()[0].Poses[0];
        // Shot once; the same JPEG bytes are then written under each number.
        var picture = PhotoWords.Shoot(drive, PhotoWords.NewStory(drive, "kon", pose.Info.Id, PhotoWords.CompanionIn(pose))).ToJpeg(99);
        drive.AsPlayer(call =>
        {
            for (var number = 0; number < count; number++)
            {
                File.WriteAllBytes(Path.Combine(drive.World.Pictures.Folder, $"{number}.jpg"), picture);
                Albums.Add(call, call.Now - number, $"pictures/{number}.jpg", outfits: [], companion: 0);
            }
        });
    }
}
