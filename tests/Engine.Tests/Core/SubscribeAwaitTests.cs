/*
 * Checks how two ways to subscribe an async handler to a Signal treat overlap and failure.
 * SubscribeAwait holds a value that comes during a call until that call ends; SubscribeFlow drops
 * it. Failures reach Loop.Failed, except when the subscription was disposed and the handler then
 * finds an object disposed.
 */
using Engine;
using R3;

namespace Engine.Tests.Core;

public class SubscribeAwaitTests
{
    [Theory]
    [InlineData(true, "1 2 3")]
    [InlineData(false, "1 3")]
    public void A_value_that_comes_during_a_call_waits_or_is_dropped_and_a_cancelled_call_blocks_none(bool waits, string expected)
    {
        using var phone = Headless.Start();
        var values = new Signal<int>();
        List<int> heard = [];
        using var subscription = waits ? values.SubscribeAwait(HandleAsync) : values.SubscribeFlow(HandleAsync);

        values.Raise(1);
        values.Raise(2);
        // The first call is still in its wait of two frames, so 2 is either waiting or lost by
        // now.
        Assert.Equal([1], heard);
        phone.Run(0.2);
        values.Raise(3);

        Assert.Equal(expected, string.Join(' ', heard));

        async Task HandleAsync(int value)
        {
            heard.Add(value);
            await Wait.Frames(2);
            // Each call ends as cancelled, and the next value must still get its turn.
            throw new OperationCanceledException();
        }
    }

    [Fact]
    public void A_failure_is_reported_unless_it_only_finds_the_screen_gone()
    {
        using var phone = Headless.Start();
        List<string> failures = [];
        Loop.Failed += failure => failures.Add(failure.Message);
        var taps = new Signal<Exception>();
        var subscription = taps.SubscribeFlow(failure => throw failure);

        taps.Raise(new InvalidOperationException("first"));
        taps.Raise(new InvalidOperationException("second"));
        subscription.Dispose();
        var late = taps.SubscribeFlow(FailLaterAsync);
        // The handler throws this two frames later, when its subscription is already disposed, so
        // it must not be reported.
        taps.Raise(new ObjectDisposedException("screen"));
        late.Dispose();
        phone.Run(0.2);

        Assert.Equal(["first", "second"], failures);

        static async Task FailLaterAsync(Exception failure)
        {
            await Wait.Frames(2);
            throw failure;
        }
    }
}
