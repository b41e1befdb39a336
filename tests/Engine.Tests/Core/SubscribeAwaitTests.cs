using Engine;
using R3;

namespace Engine.Tests.Core;

public class SubscribeAwaitTests
{
    [Theory]
    [InlineData(AwaitOperation.Sequential, "1 2 3")]
    [InlineData(AwaitOperation.Drop, "1 3")]
    public void A_value_that_comes_during_a_call_waits_or_is_dropped_and_a_cancelled_call_blocks_none(AwaitOperation mode, string expected)
    {
        using var phone = Headless.Start();
        var values = new Signal<int>();
        List<int> heard = [];
        using var subscription = values.SubscribeAwait(HandleAsync, mode);

        values.Raise(1);
        values.Raise(2);
        Assert.Equal([1], heard);
        phone.Run(0.2);
        values.Raise(3);

        Assert.Equal(expected, string.Join(' ', heard));

        async Task HandleAsync(int value)
        {
            heard.Add(value);
            await Wait.Frames(2);
            throw new OperationCanceledException();
        }
    }

    [Theory]
    [InlineData(AwaitOperation.Switch)]
    [InlineData(AwaitOperation.Parallel)]
    public void Other_modes_are_refused_rather_than_run_as_one_of_these(AwaitOperation mode) =>
        Assert.Throws<ArgumentOutOfRangeException>(() => new Signal<int>().SubscribeAwait(() => Task.CompletedTask, mode));
}
