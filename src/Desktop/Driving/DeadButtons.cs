namespace Desktop;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Develop;

/// <summary>Fails the present step once a button has stood before the player for a while and nobody listens to it.</summary>
sealed class DeadButtons
{
    const double Interval = 0.5;

    /// <summary>Some screens connect their buttons only when all has been loaded.</summary>
    const double Patience = 1;

    Dictionary<Node, double> since = [];
    double next;

    /// <summary>Must be called every frame.</summary>
    public void Check()
    {
        if (Time.Real < next) return;

        next = Time.Real + Interval;
        since = Sight.DeadButtons().Where(IsPartOfGame).ToDictionary(button => button, button => since.GetValueOrDefault(button, Time.Real));
        foreach (var (button, begun) in since)
            if (Time.Real - begun >= Patience) throw new InvalidOperationException($"Nobody listens to the button {Name(button)}");
    }

    /// <summary>A template that a script shows alone is connected to nothing, and the developer's bench has buttons to hang calls on.</summary>
    static bool IsPartOfGame(Node button) =>
        button.Above<AbstractSubLayer>() is not { Key: SubLayerType.None } && button.Above<GrpcTestScene>() == null;

    static string Name(Node button)
    {
        var text = string.Concat(button.Below<Label>().Take(1).Select(label => $" '{label.Text}'"));
        return $"{button.Name}{text} of {button.Above<AbstractSubLayer>()?.Key}";
    }
}
