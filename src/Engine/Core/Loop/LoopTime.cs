/*
 * Gives timers the loop's scaled time, so they slow down and stop with it. Each timer is a Pending
 * that the loop polls once a frame, which makes callbacks run on the loop's thread.
 */
namespace Engine;

/// <summary>The time provider for observables and timers, which follow the loop's time.</summary>
sealed class LoopTime : TimeProvider
{
    public static readonly LoopTime Provider = new();

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => (long)(Time.Now * TimeSpan.TicksPerSecond);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    sealed class Timer(TimerCallback callback, object? state) : Pending, ITimer
    {
        double due, period;

        public bool Change(TimeSpan dueTime, TimeSpan every)
        {
            if (!Loop.IsHere)
            {
                // The change takes effect only when the loop runs posted calls, after this has
                // returned true.
                Loop.Post(() => Change(dueTime, every));
                return true;
            }

            End();
            period = every > TimeSpan.Zero ? every.TotalSeconds : 0;
            // A negative due time, such as Timeout.InfiniteTimeSpan, leaves the timer stopped;
            // Dispose relies on this.
            if (dueTime < TimeSpan.Zero) return true;

            due = Time.Now + dueTime.TotalSeconds;
            Begin();
            return true;
        }

        protected override bool IsDue() => Time.Now >= due;

        protected override void GoOn()
        {
            if (period > 0)
            {
                // Counts from the last due time, not from now, so lateness doesn't add up: due at
                // 1.0 with period 0.5 and polled at 1.02, it is next due at 1.5.
                due += period;
                // Begins before the callback runs, so that the callback can still stop or change
                // the timer.
                Begin();
            }
            try
            {
                callback(state);
            }
            catch (Exception failure)
            {
                Loop.Report(failure);
            }
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
