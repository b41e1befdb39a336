namespace Engine;

/// <summary>Plays at random: taps what can be reached, preferring what it hasn't tried, scrolls, types and goes back.</summary>
/// <param name="check">Runs after each move and throws if the game has gone wrong.</param>
public sealed class Wanderer(Headless phone, int seed, Action check)
{
    const int RememberedLines = 40, MovesWithoutChange = 150;
    const double SecondsWithoutControl = 60;

    static readonly string[] Texts = ["ぺろ", "abc123", "0", " ", "とてもとてもとてもとてもとてもながいことばです", "<b>&\"'"];

    readonly Random random = new(seed);
    readonly Dictionary<string, int> tried = [];
    readonly Queue<string> lines = new();

    /// <summary>Parts of names and texts of widgets that it leaves alone.</summary>
    public string[] Avoided { get; init; } = [];

    /// <summary>Parts of questions that it always answers by tapping <see cref="Declining"/>.</summary>
    public string[] Declined { get; init; } = [];
    public string Declining { get; init; } = "";

    /// <summary>The last moves, as lines of a script.</summary>
    public IEnumerable<string> LastLines => lines;

    /// <summary>How many different widgets it has used.</summary>
    public int Tried => tried.Count;

    public void Run(double seconds)
    {
        var end = Time.Real + seconds;
        var lastControl = Time.Real;
        var lastView = "";
        var sameViews = 0;
        while (Time.Real < end)
        {
            var targets = Targets();
            var view = string.Join('|', targets.Select(target => target.Key).Concat(phone.Texts()));
            sameViews = view == lastView && targets.Count > 0 ? sameViews + 1 : 0;
            lastView = view;
            if (targets.Count > 0) lastControl = Time.Real;
            if (sameViews > MovesWithoutChange || Time.Real - lastControl > SecondsWithoutControl)
                throw new InvalidOperationException("The player can't get on");

            Move(targets);
            var pause = random.Next(5) == 0 ? 0.05 : 0.6;
            Play($"step {pause}", () => phone.Run(pause));
            check();
        }
    }

    void Move(List<Target> targets)
    {
        if (Array.Exists(Declined, question => Sight.Of($"~{question}").Any()))
        {
            if (Sight.Of(Declining).Select(no => no.TouchPoint()).FirstOrDefault() is { } no) Tap(no);
            return;
        }

        var anywhere = new Vector2(random.Next(Screen.Width), random.Next(Screen.Height));
        var roll = random.Next(100);
        if (phone.Window.Typing) Type();
        else if (roll < 8) Play("back", () => phone.Press("Escape"));
        else if (roll < 18) Wheel(anywhere);
        else if (roll < 30 || targets.Count == 0)
        {
            if (Hits.At(anywhere)?.Node.Above<Widget>() is not { } widget || !IsAvoided(widget.Node)) Tap(anywhere);
        }
        else
        {
            var target = targets.MinBy(target => tried.GetValueOrDefault(target.Key) + random.NextDouble() * 1.5);
            tried[target.Key] = tried.GetValueOrDefault(target.Key) + 1;
            Tap(target.Point);
        }
    }

    List<Target> Targets()
    {
        var targets = new List<Target>();
        foreach (var seen in Sight.Of(node => node.Get<Widget>() is { On: true, Interactable: true } and not ScrollView))
        {
            if (seen.TouchPoint() is not { } point || IsAvoided(seen.Node)) continue;
            if (Hits.At(point)?.Node.Above<Widget>() is not { } taker || !IsAvoided(taker.Node)) targets.Add(new(seen.Node.Path, point));
        }
        return targets;
    }

    bool IsAvoided(Node node)
    {
        var words = node.Get<ScrollView>() != null ? "" : string.Join(' ', node.Below<Label>().Select(label => label.Text).Prepend(node.Name));
        return Array.Exists(Avoided, part => words.Contains(part, StringComparison.OrdinalIgnoreCase));
    }

    void Tap(Vector2 point)
    {
        point = Vector2.Round(point);
        Play($"tap {point.X},{Screen.Height - point.Y}", () => phone.Tap(point));
    }

    void Wheel(Vector2 point)
    {
        var notches = random.Next(-8, 5);
        Play($"wheel {notches} {point.X},{Screen.Height - point.Y}", () => phone.Wheel(notches, point));
    }

    void Type()
    {
        var text = Texts[random.Next(Texts.Length)];
        Play($"type {text}", () => phone.Type(text));
        var key = random.Next(3) == 0 ? "Escape" : "Enter";
        Play($"press {key}", () => phone.Press(key));
    }

    void Play(string line, Action move)
    {
        lines.Enqueue(line);
        if (lines.Count > RememberedLines) lines.Dequeue();
        move();
    }

    readonly record struct Target(string Key, Vector2 Point);
}
