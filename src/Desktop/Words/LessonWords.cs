namespace Desktop;

using System.Runtime.CompilerServices;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Billing;
using Varnel.Ostrel.Gacha;
using Varnel.Ostrel.Proto;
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

    /// <summary>Prints each lesson or advertisement, and fails if it comes too soon after the last.</summary>
    sealed class LessonWatch(Drive drive)
    {
        const int LeastText = 9;

        /// <summary>After so long without a page, the next belongs to another lesson.</summary>
        static readonly TimeSpan silence = TimeSpan.FromSeconds(20);

        static readonly TimeSpan pause = TimeSpan.FromMinutes(10);

        DateTime start, lastStart, lastPage;
        int arrivals, lastArrival = int.MinValue;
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
            if (ApplicationManager.Provider?.LayerHandler is not { } layers) return;

            var wasHome = isHome;
            isHome = drive.IsScene(nameof(SceneType.Pot));
            if (isHome && !wasHome) arrivals++;
            AbstractSubLayer? page = layers.Find<TutorialMessagePopup>();
            page ??= layers.Find<WebViewPopup>();
            page ??= layers.Find<RawImagePopup>();
            page ??= layers.Find<AnnounceLayer>();
            page ??= layers.Find<LootboxTrialPopup>();
            page ??= layers.Find<ReviewPopupLayer>();
            // Its text comes letter by letter.
            if (page == null || TextOf(page).Length < LeastText) return;

            if (drive.Phone.Now - lastPage > silence) Begin(page);
            lastPage = drive.Phone.Now;
        }

        static string TextOf(AbstractSubLayer page) =>
            page.Node.Below<Label>().Select(label => label.Text).Append("").MaxBy(text => text.Length)!.ReplaceLineEndings("");

        void Begin(AbstractSubLayer page)
        {
            var now = drive.Phone.Now;
            var place = isHome ? $"arrival {arrivals}" : $"{drive.Provider.SceneHandler.CurrentScene}";
            Console.WriteLine($"Minute {(now - start).TotalMinutes:0}, {place}: {page.GetType().Name} {TextOf(page)}");
            // The first guidance ends with the first visit of one's own.
            var isJudged = drive.Provider.UserModel.Tutorial.IsCompleted(TutorialFlag.FirstTutorialRandomVisit);
            if (isJudged && now - lastStart < pause) throw new InvalidOperationException("It comes too soon after the last");
            if (isJudged && isHome && arrivals == lastArrival + 1) throw new InvalidOperationException("It comes at the next arrival");

            lastStart = now;
            if (isHome) lastArrival = arrivals;
        }
    }
}
