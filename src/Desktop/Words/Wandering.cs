namespace Desktop;

using Engine;
using Varnel.Ostrel;

/// <summary>Random play.</summary>
static class Wandering
{
    /// <summary>
    /// "wander SECONDS SEED [painted|troubled|impatient]". Painting a frame after each move costs time, but finds faults of painting
    /// too. In trouble, calls and connections fail and the clock leaps, so that the player may well be led back to the title.
    /// </summary>
    [Word("wander")]
    static void Wander(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var first, var second, .. var options and ([] or ["painted" or "troubled" or "impatient"])]
            || !double.TryParse(first, out var seconds) || !int.TryParse(second, out var seed))
            throw new InvalidOperationException("It takes seconds and a seed: wander 300 1 [painted|troubled|impatient]");

        var scenes = drive.Provider.SceneHandler;
        var screens = new NewScreens();
        var reached = new List<string>();
        var wasIn = false;
        var trouble = options is ["troubled"] ? new Trouble(drive, seed) : null;
        var wanderer = new Wanderer(drive.Phone, seed, Check)
        {
            Avoided = ["withdraw", "退会", "cache", "キャッシュ", "データを引き継ぐ", "タイトル"],
            Declined = ["終了しますか", "タイトルに戻りますか"],
            Declining = "noButton",
            Impatient = options is ["impatient"],
        };
        try
        {
            Check();
            wanderer.Run(seconds);
            trouble?.End();
        }
        catch (InvalidOperationException)
        {
            Console.WriteLine($"# The last steps:\n{string.Join('\n', wanderer.LastLines)}");
            throw;
        }
        finally
        {
            Console.WriteLine($"way: {wanderer.Way:x8}\nwidgets_tried: {wanderer.Tried}\nreached: {string.Join(' ', reached)}");
        }

        void Check()
        {
            if (options is ["painted"]) drive.Phone.Paint();
            trouble?.Go();
            drive.CheckErrors();
            reached.AddRange(screens.Take(rest: 0));
            if (scenes.CurrentScene != SceneType.Title) wasIn = true;
            else if (wasIn && trouble == null) throw new InvalidOperationException("The game went back to the title");
        }
    }
}
