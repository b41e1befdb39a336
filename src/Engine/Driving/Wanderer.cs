namespace Engine;

using System.Text;

/// <summary>
/// Plays at random: taps, holds, flicks, scrolls, types and goes back. It learns how many moves each widget lies from one that it
/// hasn't tried (learning real-time search), and so finds its way back into screens that it has left too early.
/// </summary>
/// <param name="check">Runs after each move and throws if the game has gone wrong.</param>
public sealed class Wanderer(Headless phone, int seed, Action check)
{
    const int RememberedLines = 40, MovesWithoutChange = 150;
    const double SecondsWithoutControl = 60;

    /// <summary>Seconds between moves: mostly long enough for a screen to open, sometimes so short that it is still on its way.</summary>
    const double Calm = 0.6, Hasty = 0.05;

    /// <summary>Seconds between a tap and what an impatient player does next.</summary>
    const double LongestHurry = 0.5;

    /// <summary>In moves: how much further each use puts a widget, and how far chance overrules the distances.</summary>
    const double Boredom = 0.3, Whim = 1.5;

    static readonly string[] Texts = ["ぺろ", "abc123", "0", " ", "とてもとてもとてもとてもとてもながいことばです", "<b>&\"'"];

    readonly Random random = new(seed);
    readonly Dictionary<string, (int Uses, double Distance)> tried = [];
    readonly Queue<string> lines = new();

    /// <summary>The widget used last, until the wanderer has seen where it leads.</summary>
    string? used;

    /// <summary>The widgets that could be used before the last move.</summary>
    HashSet<string> known = [];

    static Vector2 Middle => new(Screen.Width / 2f, Screen.Height / 2f);

    /// <summary>Parts of names and texts of widgets that it leaves alone.</summary>
    public string[] Avoided { get; init; } = [];

    /// <summary>Parts of questions that it always answers by tapping <see cref="Declining"/>.</summary>
    public string[] Declined { get; init; } = [];
    public string Declining { get; init; } = "";

    /// <summary>Often taps again, taps something else or goes back before it can see what its tap has done.</summary>
    public bool Impatient { get; init; }

    /// <summary>The last moves, as lines of a script.</summary>
    public IEnumerable<string> LastLines => lines;

    /// <summary>How many different widgets it has used.</summary>
    public int Tried => tried.Count;

    /// <summary>A checksum of all that it has seen. Two runs with the same one took the same way.</summary>
    public uint Way { get; private set; }

    public void Run(double seconds)
    {
        var end = Time.Real + seconds;
        var lastControl = Time.Real;
        var lastView = "";
        float? lastGauge = null;
        var sameViews = 0;
        var pause = Calm;
        while (Time.Real < end)
        {
            var targets = Targets();
            var view = string.Join('|', targets.Select(target => target.Key).Concat(phone.Texts()));
            Way = Crc.Of(Encoding.UTF8.GetBytes($"{Way}{view}"));
            sameViews = view == lastView && targets.Count > 0 ? sameViews + 1 : 0;
            lastView = view;

            // While a download covers the screen, the player can only watch its gauge.
            var gauge = Hits.At(Middle)?.Node.Below<Slider>().FirstOrDefault()?.Value;
            if (targets.Count > 0 || gauge != lastGauge) lastControl = Time.Real;
            lastGauge = gauge;
            if (sameViews > MovesWithoutChange || Time.Real - lastControl > SecondsWithoutControl)
                throw new InvalidOperationException($"The player can't get on; touches go to {Hits.At(Middle)?.Node.Path ?? "nothing"}");

            if (targets.Count > 0 && pause == Calm) Learn(targets);
            Move(targets);
            known = [.. targets.Select(target => target.Key)];
            pause = random.Next(6) == 0 ? Hasty : Calm;
            Play($"step {pause}", () => phone.Run(pause));
            check();
        }
    }

    void Learn(List<Target> targets)
    {
        if (used != null) tried[used] = tried[used] with { Distance = 1 + targets.Min(Distance) };
        used = null;
    }

    double Distance(Target target) => tried.TryGetValue(target.Key, out var known) ? known.Distance + known.Uses * Boredom : 0;

    void Move(List<Target> targets)
    {
        // Another popup may lie above the question, and must go first.
        if (Array.Exists(Declined, question => Sight.Of($"~{question}").Any())
            && Sight.Of(Declining).Select(no => no.TouchPoint()).FirstOrDefault(point => point != null) is { } no)
        {
            Tap(no);
            return;
        }

        var roll = random.Next(100);
        if (phone.Window.Typing) Type();
        else if (roll < 5) Play("back", () => phone.Press("Escape"));
        else if (roll < 11) Wheel(Anywhere());
        else if (roll < 14) Flick(Anywhere(), Anywhere());
        else if (roll < 22 || targets.Count == 0) Tap(Anywhere());
        else if (roll < 25) Hold(targets[random.Next(targets.Count)].Point);
        else
        {
            var chosen = Noticed(targets).MinBy(target => Distance(target) + random.NextDouble() * Whim);
            Use(chosen);
            if (Impatient && random.Next(2) == 0) Hurry(chosen, targets);
        }
    }

    void Hurry(Target chosen, List<Target> targets)
    {
        var pause = Math.Round(random.NextDouble() * LongestHurry, 2);
        Play($"step {pause}", () => phone.Run(pause));
        var roll = random.Next(4);
        if (roll == 0) Play("back", () => phone.Press("Escape"));
        else Tap((roll == 1 ? targets[random.Next(targets.Count)] : chosen).Point);
    }

    /// <summary>Like people, it often looks only at what has just come or lit up. Else a button that leads on is no likelier than one back.</summary>
    List<Target> Noticed(List<Target> targets)
    {
        var noticed = targets.FindAll(target => !known.Contains(target.Key));
        return noticed.Count > 0 && random.Next(2) == 0 ? noticed : targets;
    }

    void Use(Target target)
    {
        var (uses, distance) = tried.GetValueOrDefault(target.Key);
        tried[target.Key] = (uses + 1, distance);
        used = target.Key;
        if (target.Scrolls) Wheel(target.Point);
        else Tap(target.Point);
    }

    /// <summary>Widgets with the same path, such as the rows of a menu, are distinguished by their order.</summary>
    List<Target> Targets()
    {
        var targets = new List<Target>();
        var namesakes = new Dictionary<string, int>();
        foreach (var seen in Sight.Of(IsUsable))
        {
            if (seen.TouchPoint() is not { } point || IsAvoided(seen.Node) || IsAvoided(point)) continue;

            var path = seen.Node.Path;
            var number = namesakes[path] = namesakes.GetValueOrDefault(path) + 1;
            targets.Add(new($"{path}#{number}", Vector2.Round(point), Scrolls: seen.Node.Get<ScrollView>() != null));
        }
        return targets;
    }

    static bool IsUsable(Node node) =>
        node.Get<Widget>() is { On: true, Interactable: true } || node.Get<ITapArea>() != null;

    bool IsAvoided(Vector2 point) => Hits.At(point)?.Node.Above<Widget>() is { } taker && IsAvoided(taker.Node);

    bool IsAvoided(Node node)
    {
        if (node.Get<ScrollView>() != null) return false;

        var words = string.Join(' ', node.Below<Label>().Select(label => label.Text).Prepend(node.Name));
        return Array.Exists(Avoided, part => words.Contains(part, StringComparison.OrdinalIgnoreCase));
    }

    Vector2 Anywhere() => new(random.Next(Screen.Width), random.Next(Screen.Height));

    void Tap(Vector2 point)
    {
        if (!IsAvoided(point)) Play($"tap {Written(point)}", () => phone.Tap(point));
    }

    void Hold(Vector2 point) => Play($"hold {Written(point)}", () => phone.Hold(point, seconds: 1));

    void Flick(Vector2 from, Vector2 to)
    {
        if (!IsAvoided(from)) Play($"flick {Written(from)} {Written(to)}", () => phone.Flick(from, to));
    }

    void Wheel(Vector2 point)
    {
        var notches = random.Next(-8, 5);
        Play($"wheel {notches} {Written(point)}", () => phone.Wheel(notches, point));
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

    static string Written(Vector2 point) => $"{point.X},{Screen.Height - point.Y}";

    readonly record struct Target(string Key, Vector2 Point, bool Scrolls);
}
