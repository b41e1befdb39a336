/*
 * Checks how an animator tells that a state has run its pass: by callbacks, by an end flag and by
 * an observable of the state. A one-second looping clip is built as a bundle in memory. The
 * headless engine's clock moves only when a test runs it, so the order of what is heard is exact.
 */
namespace Client.Tests.Avatar;

using System.Text;
using Engine;
using R3;
using Varnel.Ostrel.Avatar;

public sealed class AnimatorEndTests
{
    /// <summary>Its one state loops once a second.</summary>
    static Animator Spinner()
    {
        var writer = new BundleWriter("test");
        writer.Add("turn.xml", "<Clip length='1'/>"u8.ToArray());
        writer.Add("states.xml", Encoding.UTF8.GetBytes(
            "<Controller start='Spin'><state name='Spin' clip='turn' loop='true'><AvorinStateMachine/></state></Controller>"));
        writer.Add("spinner.xml", "<Animator name='spinner' controller='states'/>"u8.ToArray());
        return Bundle.Open(writer.ToArray())!.LoadAsync<Node>("spinner").Result!.Clone().Get<Animator>()!;
    }

    [Fact]
    public void A_played_state_calls_back_in_the_next_frame_and_after_one_pass()
    {
        using var phone = Headless.Start();
        var animator = Spinner();
        List<string> heard = [];
        animator.GetIsEndReactiveProperty().Subscribe(end => heard.Add($"flag {end}"));
        animator.Play("Spin", layer: 0, normalizedTime: 0.5f, () => heard.Add("next"), () => heard.Add("end"));
        phone.Run(0.4);
        // Subscribing gives the current flag at once. The play began at 0.5 of one second, so
        // after 0.4 s a tenth is still to go and no end may be heard.
        Assert.Equal(["flag False", "next"], heard);

        phone.Run(2);
        Assert.Equal(["flag False", "next", "end", "flag True"], heard);
    }

    [Fact]
    public void A_looping_state_reports_its_end_once_for_each_entry()
    {
        using var phone = Headless.Start();
        var animator = Spinner();
        phone.Step();
        var ends = 0;
        animator.Hook<AvorinStateMachine>()!.OnLoopEndObservable.Subscribe(_ => ends++);
        phone.Run(2.5);
        // In 2.5 s the loop passes its end twice, yet it counts once; only a new entry by Play
        // allows a second report.
        Assert.Equal(1, ends);

        animator.Play("Spin");
        phone.Run(1.5);
        Assert.Equal(2, ends);
    }
}
