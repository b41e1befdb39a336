namespace Desktop;

using System.Runtime.CompilerServices;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Settings;
using Varnel.Ostrel.Tutorial;

static class LessonWords
{
    static readonly ConditionalWeakTable<Drive, LessonWatch> watches = [];

    /// <summary>Said again after a restart, it goes on watching.</summary>
    [Word("lessons")]
    static void Lessons(Drive drive, string rest)
    {
        var watch = watches.GetValue(drive, static drive => new(drive));
        watch.Restart();
        drive.Phone.Stepped += watch.Check;
    }

    /// <summary>Prints all that speaks up unasked, and fails if something comes too soon after the last.</summary>
    sealed class LessonWatch(Drive drive)
    {
        /// <summary>Pages of one lesson, or a question that ends it, follow each other faster.</summary>
        static readonly TimeSpan silence = TimeSpan.FromSeconds(20);

        static readonly TimeSpan pause = TimeSpan.FromMinutes(10);

        /// <summary>What comes later after an arrival explains something that the player has opened since.</summary>
        static readonly TimeSpan greeting = TimeSpan.FromSeconds(10);

        /// <summary>What opens so long after the last touch or arrival speaks up unasked, whatever it is. No reward takes so long.</summary>
        const double Idleness = 14;

        /// <summary>What may also come sooner: on arrival, or with the page that it explains.</summary>
        static readonly HashSet<Type> speakers =
        [
            typeof(TutorialMessagePopup), typeof(WebViewPopup), typeof(RawImagePopup), typeof(ImagePopupLayer), typeof(AnnounceLayer),
            typeof(LootboxTrialPopup), typeof(VoziPurchaseSecondHelpingAnim), typeof(ReviewPopupLayer), typeof(NotificationRequestPopup),
            typeof(AppTrackingGuideLayer),
        ];

        /// <summary>All that is open, each with whether it speaks up.</summary>
        Dictionary<AbstractSubLayer, bool> screens = [];

        DateTime start, arrivedAt, lastStart, lastPage;
        double coveredAt;
        int arrivals, lastArrival = int.MinValue;
        SceneType scene, lastScene;
        AbstractSubLayer? lastSpeaker;
        bool isHome;

        /// <summary>The first arrival is free of lessons, as if the one before had brought one.</summary>
        public void Restart()
        {
            if (start == default) start = drive.Phone.Now;
            else lastArrival = arrivals;
            isHome = drive.IsScene(nameof(SceneType.Pot));
        }

        public void Check()
        {
            if (ApplicationManager.Provider is not { } app) return;

            var wasHome = isHome;
            scene = app.SceneHandler.CurrentScene;
            if (app.LayerHandler.ExistsCurtain())
            {
                coveredAt = Time.Now;
                return;
            }

            isHome = scene == SceneType.Pot;
            if (isHome && !wasHome)
            {
                arrivals++;
                arrivedAt = drive.Phone.Now;
            }
            // The first guidance is still leaving.
            if (scene == SceneType.TutorialPot || FindSpeaker(app.LayerHandler) is not { } speaker) return;

            // A hint stays until the next touch.
            var goesOn = speaker == lastSpeaker || scene == lastScene && drive.Phone.Now - lastPage < silence;
            lastPage = drive.Phone.Now;
            if (goesOn && speaker.GetType() == lastSpeaker?.GetType()) return;

            lastSpeaker = speaker;
            Console.WriteLine($"Minute {(lastPage - start).TotalMinutes:0.0}, {scene}, arrival {arrivals}: {speaker.GetType().Name}");
            if (!goesOn) Begin();
        }

        AbstractSubLayer? FindSpeaker(LayerHandler layers)
        {
            // Those that point at the room's buttons lie among these.
            if (layers.Find<TutorialHint>(LayerType.Back) is { IsClosing: false } hint) return hint;

            var isUntouched = Time.Now - Math.Max(Touches.LastUse, coveredAt) > Idleness;
            screens = new[] { LayerType.Middle, LayerType.Front, LayerType.System }
                .SelectMany(layer => layers.GetLayerCanvasTransform(layer)?.Children ?? [])
                .Select(child => child.Running ? child.Get<AbstractSubLayer>() : null).OfType<AbstractSubLayer>()
                .Where(screen => screen is { IsClosing: false } and not ToastLayer)
                .ToDictionary(
                    screen => screen,
                    screen => screens.GetValueOrDefault(screen, isUntouched || speakers.Contains(screen.GetType())));
            return screens.FirstOrDefault(screen => screen.Value).Key;
        }

        void Begin()
        {
            if (lastPage - lastStart < pause) throw new InvalidOperationException("It comes too soon after the last");
            if (isHome && arrivals == lastArrival + 1 && lastPage - arrivedAt < greeting)
                throw new InvalidOperationException("It comes at the next arrival");

            lastStart = lastPage;
            lastScene = scene;
            if (isHome) lastArrival = arrivals;
        }
    }
}
