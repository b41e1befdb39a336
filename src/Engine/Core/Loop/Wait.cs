/*
 * Hands out allocation-saving waits by frame count, scaled or real time, or a condition. A wait
 * that has nothing to wait for returns a finished or cancelled ValueTask; otherwise Source.Rent
 * takes a Source from the pool and begins it. The wait ends through GoOn once IsDue holds, or
 * through Cancel, and both lead to Finish, which resumes the awaiting code inline. GetResult then
 * raises the version and returns the Source to the pool, so a ValueTask kept longer no longer
 * matches.
 */
namespace Engine;

using System.Threading.Tasks.Sources;

/// <summary>Awaitable delays on the loop. They are pooled, so each must be awaited at once and only once.</summary>
public static class Wait
{
    /// <summary>
    /// The due frame is absolute: 3 frames asked for in frame 100 end once Time.Frame reaches 103.
    /// </summary>
    public static ValueTask Frames(int frames, CancellationToken token = default) =>
        frames <= 0 ? Now(token) : Source.Rent(Kind.Frame, Time.Frame + frames, null, token);

    public static ValueTask Seconds(double seconds, CancellationToken token = default) =>
        seconds <= 0 ? Now(token) : Source.Rent(Kind.Time, Time.Now + seconds, null, token);

    /// <summary>Seconds whatever the time's scale.</summary>
    public static ValueTask RealSeconds(double seconds, CancellationToken token = default) =>
        seconds <= 0 ? Now(token) : Source.Rent(Kind.RealTime, Time.Real + seconds, null, token);

    /// <summary>
    /// The condition is tried once right here, so what it throws now reaches the caller directly,
    /// while a later failure comes out of the await.
    /// </summary>
    public static ValueTask Until(Func<bool> condition, CancellationToken token = default) =>
        token.IsCancellationRequested || condition() ? Now(token) : Source.Rent(Kind.Condition, 0, condition, token);

    /// <summary>
    /// Until all pictures in sight can be painted at once, also those that a cover hides. For the end of loading: the first frame that shows
    /// a whole room would otherwise halt while they are decoded and uploaded.
    /// </summary>
    public static async Task Pictures()
    {
        if (!Device.IsWatched) return;

        await Frames(1);
        await Texture.AwaitWaking();
        while (Texture.UploadSome()) await Frames(1);
    }

    static ValueTask Now(CancellationToken token) => token.IsCancellationRequested ? ValueTask.FromCanceled(token) : default;

    enum Kind { Frame, Time, RealTime, Condition }

    /// <summary>The standard task source posts its continuation, which would cost a frame; this one runs it inline.</summary>
    sealed class Source : Pending, IValueTaskSource
    {
        /// <summary>
        /// Nothing locks this stack, so renting and awaiting belong on the loop's thread.
        /// </summary>
        static readonly Stack<Source> free = new();

        Kind kind;
        /// <summary>
        /// A frame number or seconds, depending on the kind; unused for conditions.
        /// </summary>
        double due;
        Func<bool>? condition;
        Exception? failure;
        CancellationToken token;
        CancellationTokenRegistration registration;
        Action<object?>? continuation;
        object? state;
        /// <summary>
        /// Tells apart the successive uses of one pooled object.
        /// </summary>
        short version;
        bool ended;

        public static ValueTask Rent(Kind kind, double due, Func<bool>? condition, CancellationToken token)
        {
            if (token.IsCancellationRequested) return ValueTask.FromCanceled(token);

            var source = free.Count > 0 ? free.Pop() : new Source();
            source.kind = kind;
            source.due = due;
            source.condition = condition;
            source.token = token;
            source.Begin();
            if (token.CanBeCanceled) source.registration = token.UnsafeRegister(static wait => ((Source)wait!).Cancel(), source);
            return new(source, source.version);
        }

        /// <summary>
        /// A condition that throws counts as due, so the wait ends and GetResult rethrows the
        /// failure to the awaiting code.
        /// </summary>
        protected override bool IsDue()
        {
            try
            {
                return kind switch
                {
                    Kind.Frame => Time.Frame >= due,
                    Kind.Time => Time.Now >= due,
                    Kind.RealTime => Time.Real >= due,
                    _ => condition!(),
                };
            }
            catch (Exception thrown)
            {
                failure = thrown;
                return true;
            }
        }

        protected override void GoOn()
        {
            registration.Unregister();
            Finish();
        }

        /// <summary>
        /// A token may be cancelled on any thread, but the wait must end on the loop's. The posted
        /// call compares versions because the wait may have ended, and the object been rented
        /// again, before it runs.
        /// </summary>
        void Cancel()
        {
            if (!Loop.IsHere)
            {
                var begun = version;
                Loop.Post(() =>
                {
                    if (version == begun && !ended) Cancel();
                });
                return;
            }

            End();
            failure = new OperationCanceledException(token);
            Finish();
        }

        /// <summary>
        /// Runs a second time, from OnCompleted, if the wait ended before anyone awaited it. The
        /// continuation usually calls GetResult, which may let the object be rented again at once,
        /// so nothing here may touch its fields after that call.
        /// </summary>
        void Finish()
        {
            ended = true;
            if (continuation is not { } goOn) return;

            continuation = null;
            goOn(state);
        }

        /// <summary>
        /// An OperationCanceledException thrown by the condition itself counts as cancelled too.
        /// </summary>
        public ValueTaskSourceStatus GetStatus(short asked) => !ended ? ValueTaskSourceStatus.Pending
            : failure == null ? ValueTaskSourceStatus.Succeeded
            : failure is OperationCanceledException ? ValueTaskSourceStatus.Canceled
            : ValueTaskSourceStatus.Faulted;

        public void OnCompleted(Action<object?> next, object? nextState, short asked, ValueTaskSourceOnCompletedFlags flags)
        {
            if (asked != version) throw new InvalidOperationException("A wait is awaited only once");

            continuation = next;
            state = nextState;
            if (ended) Finish();
        }

        public void GetResult(short asked)
        {
            if (asked != version || !ended) throw new InvalidOperationException("A wait is awaited at once and only once");

            // The failure is taken out first, since the object is wiped and pooled before the
            // throw.
            var thrown = failure;
            version++;
            ended = false;
            condition = null;
            failure = null;
            state = null;
            registration = default;
            token = default;
            free.Push(this);
            if (thrown != null) System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(thrown);
        }
    }
}
