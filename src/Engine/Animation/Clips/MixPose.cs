/*
 * Folds weighted input poses into one set of values, in the order of their inputs. Connect and
 * Weigh may come in any order, since Reach fills gaps with empty inputs of weight 0.
 */
namespace Engine;

/// <summary>Blends poses by their weights. When layered, a later input overrides the earlier ones in the fields that it writes.</summary>
public sealed class MixPose(bool layered = false) : Pose
{
    readonly List<(Pose? Pose, float Weight)> inputs = [];

    public void Connect(int input, Pose? pose)
    {
        Reach(input);
        inputs[input] = (pose, inputs[input].Weight);
    }

    public void Weigh(int input, float weight)
    {
        Reach(input);
        inputs[input] = (inputs[input].Pose, weight);
    }

    void Reach(int input)
    {
        while (inputs.Count <= input) inputs.Add(default);
    }

    private protected override void Move(double seconds)
    {
        foreach (var (pose, _) in inputs) pose?.Advance(seconds);
    }

    internal override void Sample(Puppet puppet, PoseValues into)
    {
        var (sum, heaviest) = (0f, 0f);
        foreach (var (pose, weight) in inputs)
        {
            if (weight <= 0) continue;

            // The first input can fill the empty values directly. A layered one below full weight
            // can't, as it must be mixed with the fields' present values. Unlayered, a missing
            // pose still takes its share, which pulls towards the present values.
            if (sum == 0 && (!layered || weight >= 1)) pose?.Sample(puppet, into);
            else if (pose != null || !layered)
            {
                var upper = puppet.Borrow();
                pose?.Sample(puppet, upper);
                // Dividing by the running sum gives each input its proportion: weights 1, 1 and 2
                // mix in at 1/2 and then 2/4, which leaves 1/4, 1/4 and 1/2.
                if (layered) puppet.Mix(into, upper, Math.Min(weight, 1), weight >= 0.5f, onlyWritten: true);
                else puppet.Mix(into, upper, weight / (sum + weight), weight > heaviest, onlyWritten: false);
                puppet.Return(upper);
            }
            sum += weight;
            heaviest = Math.Max(heaviest, weight);
        }
    }
}
