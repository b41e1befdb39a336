/*
 * Checks components that change over time: a gauge, a trail of flying elements, a heartbeat, and
 * the counter beside an input field. Each test shows its component on a headless phone of its own;
 * where something moves, it runs the clock for a set time and compares what is seen at that
 * moment, so the durations in the markup and the times passed to Run belong together.
 */
namespace Client.Tests.Framework;

using System.Numerics;
using Engine;
using Varnel.Ostrel;

public class MotionTests
{
    [Fact]
    public void A_gauge_shows_how_little_is_left()
    {
        using var phone = Headless.Start();
        var gauge = phone.Show<StaminaGaugeBar>("""
            <StaminaGaugeBar at="center 0 0 220 30" minWidth="20" shadowDelay="0.6">
              <gaugeColor status="normal" color="#00FF00"/>
              <gaugeColor status="warning" color="#FFFF00"/>
              <gaugeColor status="last" color="#FF0000"/>
              <Q7Image name="shadow" at="left-fill 0 220"/>
              <Q7Image name="gauge" at="left-fill 0 220"/>
            </StaminaGaugeBar>
            """);
        Image bar = gauge.Node.Find("gauge")!.Get<Image>()!, shadow = gauge.Node.Find("shadow")!.Get<Image>()!;
        // The borders are 10 and 30 out of 100, and a value on the border belongs to the lower
        // colour: 0.1 is already red, while 0.31 is just past yellow.
        gauge.SetColorBarder(10, 30, 100);

        foreach (var (value, color) in new[] { (0.1f, new Color(1, 0, 0)), (0.25f, new(1, 1, 0)), (0.31f, new(0, 1, 0)) })
        {
            gauge.SetValue(value, true, 0);
            Assert.Equal(color, bar.Color);
        }

        // The width runs from 20 to 220, so half is 20 + 0.5 * 200 = 120. The bar has arrived
        // after 1.9 seconds; the shadow, which starts later, is still short of it and needs the
        // next second.
        gauge.SetValue(0.5f, false, 0);
        phone.Run(1.9);
        Assert.True(shadow.Box.Rect.Width < 119);
        Assert.Equal(120, bar.Box.Rect.Width, 0.5f);
        phone.Run(1);
        Assert.Equal(new Vector2(120, 30), shadow.Box.Rect.Size);

        // At zero the bar is switched off rather than left at its least width of 20, and the
        // shadow keeps the 120 it had.
        gauge.SetValue(0, false, 0);
        phone.Run(3);
        Assert.False(bar.Enabled);
        Assert.Equal((true, 120), (shadow.Enabled, shadow.Box.Rect.Width));
    }

    [Fact]
    public void A_gain_flies_to_its_counter_and_shows_there()
    {
        using var phone = Headless.Start();
        var effector = phone.Show<TrailEffector>("""
            <TrailEffector at="topRight 0 0 10 10" elementRate="0.5" useEffector="true">
              <TrailElement name="emitter" at="center 0 0 20 20" active="false"><Image name="icon" at="fill"/></TrailElement>
              <Node name="numberIndicator" at="center 0 0 100 40" active="false"><Group/>
                <TranslateRichText name="numberLabel" at="fill"/></Node>
            </TrailEffector>
            """);
        var indicator = effector.Node.Find("numberIndicator")!;
        var completed = 0;
        // With nothing to fly the callback runs within the call, even before a target is set.
        effector.Emit(0, BonusType.None, null, () => completed++);
        Assert.Equal(1, completed);

        effector.SetTrailTarget(new Middle());
        effector.Emit(100, BonusType.None, null, () => completed++);
        phone.Run(0.9);
        // Two children are the templates, the emitter and the indicator; the rest are elements in
        // flight, and they must be gone at the end.
        Assert.Equal(10, effector.Node.Children.Count - 2);
        Assert.Equal(1, completed);
        phone.Run(0.25);
        Assert.Equal(2, completed);
        Assert.Equal("+100", indicator.Find("numberLabel")!.Get<Label>()!.Text);
        phone.Run(2);
        Assert.False(indicator.Active);
        Assert.Equal(2, effector.Node.Children.Count);
    }

    [Fact]
    public void A_heart_beats_the_same_after_a_rest()
    {
        using var phone = Headless.Start();
        var heart = phone.Show<DokiDokiComponent>("<DokiDokiComponent at='center 0 0 50 50' duration='0.5'/>");
        for (var i = 0; i < 3; i++)
        {
            phone.Run(0.5);
            Assert.Equal(1.1f, heart.Node.Scale.X, 0.01f);
            // Switching the node off and on has to begin the beat anew, or the next half second
            // would end at another point of it than 1.1.
            heart.Node.Active = false;
            heart.Node.Active = true;
        }
    }

    /// <summary>
    /// The count is padded to three places, as 7 becomes two spaces and a 7. An empty text shows no
    /// count, and neither does one with the star in it.
    /// </summary>
    [Theory]
    [InlineData("ねこねこねこね", "  7 / 100")]
    [InlineData("", "")]
    [InlineData("ねこ★", "")]
    public void A_field_counts_what_it_takes(string typed, string count)
    {
        using var phone = Headless.Start();
        var field = phone.Show<Q7InputField>("<Q7InputField at='center 0 0 400 60'><Label name='label' at='fill'/></Q7InputField>");
        var label = phone.Show<TranslateRichText>("<TranslateRichText at='top 0 0 400 60'/>");
        _ = new InputDataSet(field, label, 100);
        field.Text = typed;
        Assert.Equal(count, label.Text);

        // Of 200 letters the field keeps 102, two over the limit of 100, and the count turns red.
        field.Text = new('a', 200);
        Assert.Equal("<color=red>102 / 100</color>", label.Text);
    }

    sealed class Middle : ITrailTargetHolder
    {
        public Vector2 GetTargetPosition(Canvas canvas, TrailTag tag) => new(375, 667);
    }
}
