/*
 * Checks waits, background work and streams against simulated time. A Headless phone stands for
 * the device: Step and Run move its frames, and setting Now moves its date. Async local methods
 * begin waits, Forget lets them go, and what fails unexpectedly arrives at Loop.Failed. The last
 * two tests show how Property and Signal behave when a subscriber changes them in the midst of a
 * delivery.
 */
using System.Diagnostics;
using Engine;
using R3;

namespace Engine.Tests.Core;

public class WaitTests
{
    [Fact]
    public void Waits_resume_in_the_order_begun_and_in_the_frame_they_name()
    {
        using var phone = Headless.Start();
        var heard = new List<string>();
        Say("two frames", Wait.Frames(2)).Forget();
        // One frame lasts a sixtieth of a second, so this wait is over at the first step, and
        // ahead of "one frame" because it was begun earlier.
        Say("a second", Wait.Seconds(1 / 60.0)).Forget();
        Say("one frame", Wait.Frames(1)).Forget();
        // Zero frames complete at once, before any step.
        Say("none", Wait.Frames(0)).Forget();
        Assert.Equal(["none"], heard);
        phone.Step();
        Assert.Equal(["none", "a second", "one frame"], heard);
        phone.Step();
        Assert.Equal(["none", "a second", "one frame", "two frames"], heard);

        async Task Say(string text, ValueTask wait)
        {
            await wait;
            heard.Add(text);
        }
    }

    [Fact]
    public void A_condition_that_ends_its_own_wait_touches_no_other()
    {
        using var phone = Headless.Start();
        var gone = new CancellationTokenSource();
        var ready = false;
        var next = default(Task);
        Go().Forget(gone.Token);
        ready = true;
        phone.Step();
        // The new wait was begun while the first step was still going through its waits, so it
        // must not be counted or ended by that step, nor by the cancellation of the old one.
        Assert.False(next!.IsCompleted);
        phone.Step();
        Assert.True(next.IsCompleted);

        async Task Go()
        {
            try
            {
                await Wait.Until(() =>
                {
                    // Cancels the very wait whose condition is being asked, and then also reports
                    // it as met, so it has two reasons to end at the same moment.
                    if (ready) gone.Cancel();
                    return ready;
                }, gone.Token);
            }
            finally
            {
                next = Wait.Frames(1).AsTask();
            }
        }
    }

    [Fact]
    public void Ten_thousand_waits_allocate_nothing()
    {
        using var phone = Headless.Start();
        var gone = new CancellationTokenSource();
        var resumed = 0;
        for (var i = 0; i < 10_000; i++) Go().Forget(gone.Token);
        for (var i = 0; i < 3; i++) phone.Step();
        // The waits have gone through three frames by now. Counting anew shows that each of the
        // 10,000 resumes exactly once in the measured step.
        resumed = 0;
        phone.Step();
        Assert.Equal(10_000, resumed);
        Assert.Equal(0, phone.Garbage());
        gone.Cancel();

        async Task Go()
        {
            while (true)
            {
                await Wait.Frames(1, gone.Token);
                resumed++;
            }
        }
    }

    [Fact]
    public void A_forgotten_failure_is_reported_at_once_and_an_expected_cancellation_is_not()
    {
        using var phone = Headless.Start();
        var failures = new List<string>();
        Loop.Failed += failure => failures.Add(failure.Message);
        var gone = new CancellationTokenSource();
        // The token given to Forget marks which cancellation is expected, so cancelling it stays
        // unreported.
        Wait.Frames(9, gone.Token).Forget(gone.Token);
        gone.Cancel();
        Assert.Empty(failures);

        // An await of WhenAll would rethrow just the first failure; both must be reported, and
        // without a step in between.
        Task.WhenAll(Fail("one"), Fail("two")).Forget();
        Assert.Equal(["one", "two"], failures);

        static async Task Fail(string text)
        {
            await Task.CompletedTask;
            throw new InvalidOperationException(text);
        }
    }

    [Fact]
    public void Background_work_answers_on_the_loop_before_time_goes_on()
    {
        using var phone = Headless.Start();
        var thread = Environment.CurrentManagedThreadId;
        int answered = 0, worked = 0;
        Go().Forget();
        // The work sleeps for 50 ms, far longer than simulated steps need by themselves, so the
        // frames have to wait for it or answered would still be 0.
        phone.Step();
        phone.Step();
        Assert.Equal(thread, answered);
        Assert.NotEqual(thread, worked);

        async Task Go()
        {
            worked = await Loop.Background(() =>
            {
                Thread.Sleep(50);
                return Environment.CurrentManagedThreadId;
            });
            answered = Environment.CurrentManagedThreadId;
        }
    }

    [Fact]
    public void Background_work_still_goes_by_the_date_at_which_it_was_begun()
    {
        using var phone = Headless.Start();
        DateTime begun = phone.Now, seen = default;
        Loop.Background(() =>
        {
            Thread.Sleep(50);
            seen = Time.UtcNow;
        }).Forget();
        // Nothing here waits for the sleeping work, so setting the date has to do so. Otherwise
        // seen would be unset, or hold the later date.
        phone.Now += TimeSpan.FromDays(1);

        Assert.Equal(begun, seen);
    }

    [Fact]
    public void Work_that_needs_the_loop_doesnt_hold_up_the_frame_after_a_change_of_the_date()
    {
        using var phone = Headless.Start();
        var needed = new TaskCompletionSource();
        var work = Task.Run(() =>
        {
            // The work can't end until the loop runs this, so a loop that waited for the work
            // without limit would never come to it.
            Loop.Post(needed.SetResult);
            needed.Task.Wait();
        });
        Loop.Outside(work).Forget();
        phone.Now += TimeSpan.FromDays(1);
        var begun = Stopwatch.GetTimestamp();
        phone.Step();

        Assert.InRange(Stopwatch.GetElapsedTime(begun).TotalSeconds, 0, 2);
    }

    [Fact]
    public void Work_begun_within_another_context_still_answers_in_the_next_frame()
    {
        using var phone = Headless.Start();
        // A plain context posts to the thread pool. The answer must come through the loop all the
        // same, and even for a finished task not before the next frame.
        SynchronizationContext.SetSynchronizationContext(new());
        var answer = Loop.Outside(Task.FromResult(7));
        Assert.False(answer.IsCompleted);
        phone.Step();
        Assert.True(answer.IsCompleted);
    }

    [Fact]
    public void Streams_and_timers_live_in_simulated_time()
    {
        using var phone = Headless.Start();
        var ticks = 0;
        using var _ = Observable.Interval(TimeSpan.FromSeconds(1)).Subscribe(_ => ticks++);
        // Ticks fall at 1, 2 and 3 seconds; the extra 0.05 keeps rounding of frame times from
        // losing the third.
        phone.Run(3.05);
        Assert.Equal(3, ticks);
    }

    [Fact]
    public void A_change_made_by_a_follower_reaches_all_in_order()
    {
        using var phone = Headless.Start();
        var value = new Property<int>(1);
        var heard = new List<int>();
        // Sets 3 while 2 is still being delivered. The later subscriber must hear 2 before 3,
        // whereas a plain nested call would give it 3 first.
        value.Where(v => v == 2).Subscribe(_ => value.Value = 3);
        value.Subscribe(heard.Add);
        value.Value = 2;
        Assert.Equal([1, 2, 3], heard);
    }

    [Fact]
    public void A_signal_skips_the_removed_and_survives_those_that_throw()
    {
        using var phone = Headless.Start();
        Loop.Failed += _ => { };
        var signal = new Signal<int>();
        var heard = new List<string>();
        IDisposable? second = null;
        // Three disturbances during one Raise: the second subscriber is removed before its turn, a
        // new one is added, and the first throws. The removed and the new one must stay silent,
        // and the third must still be called.
        signal.Subscribe(_ => { second!.Dispose(); signal.Subscribe(_ => heard.Add("new")); throw new InvalidOperationException(); });
        second = signal.Subscribe(_ => heard.Add("second"));
        signal.Subscribe(_ => heard.Add("third"));
        signal.Raise(1);
        Assert.Equal(["third"], heard);
    }
}
