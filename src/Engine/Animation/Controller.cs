namespace Engine;

/// <summary>An animator's state machine: its states and the transitions between them.</summary>
public sealed class Controller : Thing
{
    [FromTemplate] string start = "";
    [FromTemplate] ControllerState[] states = [];
    [FromTemplate] ControllerWay[] go = [];
    Clip[]? clips;

    public Controller() { }

    internal Controller(string start, ControllerState[] states, params ControllerWay[] go)
    {
        this.start = start;
        this.states = states;
        this.go = go;
    }

    public IReadOnlyList<Clip> Clips => clips ??= [.. states.Select(state => state.Clip).OfType<Clip>().Distinct()];

    /// <summary>The default state: the first, unless specified.</summary>
    internal ControllerState? Start => Find(start) ?? states.FirstOrDefault();

    internal ControllerWay[] Ways => go;

    internal ControllerState? Find(string name) => Array.Find(states, state => state.Name == name);
}
