namespace Engine;

using System.Diagnostics;
using System.Globalization;

/// <summary>
/// Plays a script on a headless phone: one command ("word") with its arguments a line. The first step that fails ends it.
/// </summary>
public sealed class Driver
{
    /// <summary>Seconds between seeing something and touching it, in which popups finish opening.</summary>
    const double Reaction = 0.4;
    const double Patience = 20;

    /// <summary>Seconds before the finger comes down on the same place again: a hasty tap may count as meant for what was there before.</summary>
    const double SecondLook = 0.6;
    const float SamePlace = 50;

    /// <summary>Seconds within which a curtain that is lifting has gone.</summary>
    const double Unveiling = 1;

    readonly Headless phone;
    readonly TextWriter output;
    readonly Dictionary<string, Action<string>> words = [];

    /// <summary>What the script will see go, and hasn't been seen yet.</summary>
    readonly HashSet<string> unseen = [];
    readonly double started = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
    readonly Stopwatch sinceTouch = new();
    TimeSpan processorTime = Environment.CpuUsage.TotalTime;
    int painted;
    Node? alone;
    (Vector2 Point, double Time) lastTap;
    bool quit;

    public Driver(Headless phone, TextWriter output)
    {
        this.phone = phone;
        this.output = output;
        words["wait"] = rest => Wait(rest, IsShown, "didn't come");
        words["gone"] = Gone;
        words["see"] = See;
        words["miss"] = rest => Must(!IsShown(rest), $"'{rest}' is shown");
        words["tap"] = Tap;
        words["hold"] = Hold;
        words["drag"] = rest => Stroke(rest, (from, to) => phone.Drag(from, to));
        words["flick"] = rest => Stroke(rest, phone.Flick);
        words["wheel"] = Wheel;
        words["scroll"] = Scroll;
        words["type"] = phone.Type;
        words["compose"] = text => phone.Compose(text, text.Length);
        words["press"] = phone.Press;
        words["back"] = _ => phone.Press("Escape");
        words["blur"] = _ => phone.Focus(focused: false);
        words["focus"] = _ => phone.Focus(focused: true);
        words["minimise"] = _ => phone.Minimise(minimised: true);
        words["restore"] = _ => phone.Minimise(minimised: false);
        words["close"] = _ => phone.Close();
        words["show"] = Show;
        words["shot"] = phone.Shot;
        words["film"] = Film;
        words["tree"] = _ => output.Write(phone.Tree());
        words["step"] = rest => phone.Run(rest == "" ? Headless.Frame : Number(rest));
        words["stats"] = _ => Stats();
        words["memory"] = _ => Memory();
        words["sounds"] = _ => Audio.Heard = sound => output.WriteLine($"  {Time.Real:0.00} {sound}");
        words["quit"] = _ => Quit();
    }

    /// <summary>Runs before each step, with its word. What it throws fails the step.</summary>
    public event Action<string>? Beginning;

    /// <summary>Runs after each step, also after one that has failed. What it throws fails the step, and is then told as the reason.</summary>
    public event Action? Ended;

    /// <summary>Something that was looked for is about to be touched.</summary>
    public event Action? Touching;

    /// <summary>Adds a word, or gives one another meaning.</summary>
    public Action<string> this[string word]
    {
        set => words[word] = value;
    }

    /// <summary>Whether the scene of this name is shown.</summary>
    public Func<string, bool> IsScene { get; init; } = _ => false;

    /// <summary>The last line that was played.</summary>
    public int Line { get; private set; }

    public void Quit() => quit = true;

    /// <summary>True if every step succeeded.</summary>
    /// <param name="after">Lines to leave out.</param>
    public bool Run(IReadOnlyList<string> script, int after = 0)
    {
        Line = after;
        unseen.UnionWith(script.Skip(after).Select(line => line.Trim()).Where(step => step.StartsWith("gone "))
            .Select(step => SplitNumber(step["gone ".Length..].Trim()).Text));
        foreach (var line in script.Skip(after))
        {
            if (quit) return true;

            Line++;
            var step = line.Trim();
            if (step == "" || step.StartsWith('#')) continue;

            try
            {
                Play(step);
                output.WriteLine($"{Line} {step}");
            }
            catch (Exception failure)
            {
                var reason = IsMistake(failure) ? failure.Message.TrimEnd('.', '。') : failure.ToString();
                output.WriteLine($"{Line} {step}: FAILED: {reason}. There is: {string.Join(" | ", phone.Texts())}");
                return false;
            }
        }
        return true;
    }

    /// <summary>Taps a point, or waits until a finger reaches what has this name or text.</summary>
    public void Tap(string what)
    {
        var point = Point(what) ?? Reach(what);
        phone.Tap(point);
        lastTap = (point, Time.Real);
    }

    /// <summary>Waits for "WHAT [seconds]".</summary>
    public void Wait(string rest, Func<string, bool> holds, string otherwise)
    {
        var (what, number) = SplitNumber(rest);
        var seconds = number ?? Patience;
        Must(phone.Until(() => holds(what), seconds), $"'{what}' {otherwise} within {seconds} s");
    }

    /// <summary>The script asks for what can't be. Any other exception is a fault of the program, whose place matters.</summary>
    static bool IsMistake(Exception failure) =>
        failure is InvalidOperationException or FormatException or OverflowException or IOException or InvalidDataException
            or UnauthorizedAccessException
        || failure.GetType() == typeof(ArgumentException);

    void Play(string step)
    {
        var parts = step.Split(' ', 2, StringSplitOptions.TrimEntries);
        Must(words.TryGetValue(parts[0], out var act), $"There is no word '{parts[0]}'. There are: {string.Join(", ", words.Keys)}");
        Beginning?.Invoke(parts[0]);
        Glance();
        try
        {
            act!(parts.ElementAtOrDefault(1) ?? "");
        }
        finally
        {
            Ended?.Invoke();
        }
    }

    bool IsShown(string what) => IsScene(what) || phone.Find(what) != null;

    void See(string what)
    {
        if (IsScene(what)) return;

        var area = phone.Find(what) ?? throw new InvalidOperationException($"'{what}' isn't shown");
        var isFree = phone.Until(() => Sight.Of(what).Any(seen => !seen.IsCovered), Unveiling);
        Must(isFree, $"'{what}' is covered by {Hits.At(area.Center)?.Node.Path}");
    }

    void Glance() => unseen.RemoveWhere(IsShown);

    /// <summary>A mistyped name is always gone, so it must have been there.</summary>
    void Gone(string rest)
    {
        var what = SplitNumber(rest).Text;
        Must(!unseen.Contains(what), $"'{what}' was never seen, so it can't go");
        Wait(rest, what => !IsShown(what), "didn't go");
    }

    Vector2 Reach(string what)
    {
        Vector2? Reached() => Sight.Of(what).Select(seen => seen.TouchPoint()).FirstOrDefault(point => point != null);

        var end = Time.Real + Patience;
        while (Time.Real < end && phone.Until(() => Reached() != null, end - Time.Real))
        {
            phone.Run(Reaction);
            if (Reached() is { } again && Vector2.Distance(again, lastTap.Point) < SamePlace && Time.Real - lastTap.Time < SecondLook)
                phone.Run(SecondLook - Reaction);
            Glance();
            Touching?.Invoke();
            sinceTouch.Restart();
            if (Reached() is { } point) return point;
        }

        var area = phone.Find(what) ?? throw new InvalidOperationException($"'{what}' isn't shown");
        throw new InvalidOperationException($"The touch on '{what}' is taken by {Hits.At(area.Center)?.Node.Path ?? "nothing"}");
    }

    void Hold(string rest)
    {
        var (what, seconds) = SplitNumber(rest);
        phone.Hold(Point(what) ?? Reach(what), seconds ?? 1);
    }

    static void Stroke(string rest, Action<Vector2, Vector2> move)
    {
        if (Parts(rest) is not [var first, var second] || Point(first) is not { } from || Point(second) is not { } to)
            throw new InvalidOperationException("It takes two points: X,Y X,Y");

        move(from, to);
    }

    void Wheel(string rest)
    {
        var parts = rest.Split(' ', 2, StringSplitOptions.TrimEntries);
        phone.Wheel(Number(parts[0]), parts is [_, var where] ? Point(where) ?? Reach(where) : null);
    }

    /// <summary>Goes through each list that a finger reaches, from its start, until all of the row is in view.</summary>
    void Scroll(string what)
    {
        bool InView() => Sight.Of(what).Any(seen => seen.Whole && seen.TouchPoint() != null);
        List<Sighting> Lists() => Sight.Of(node => node.Get<ScrollView>() is { On: true }).FindAll(list => list.TouchPoint() != null);

        phone.Until(() => Lists().Count > 0, Patience);
        phone.Run(Reaction);
        foreach (var list in Lists())
        {
            if (InView()) return;

            var view = list.Node.Get<ScrollView>()!;
            var before = view.Content.Shift;
            var stride = view.Vertical ? new Vector2(0, list.Area.Height / 4) : new Vector2(-list.Area.Width / 4, 0);
            view.Normalized = new(0, 1);
            for (phone.Run(0.1); !InView() && view.CanAdvance; phone.Run(0.05))
            {
                view.Content.Shift += stride;
                view.Normalized = Vector2.Clamp(view.Normalized, Vector2.Zero, Vector2.One);
            }
            if (!InView()) view.Content.Shift = before;
        }
        Must(InView(), $"No list holds '{what}'");
    }

    void Film(string rest)
    {
        if (Parts(rest) is not [var file, var seconds, var count, .. var crop] || crop.Length is not (0 or 2) || Number(count) < 1)
            throw new InvalidOperationException("It takes: film FILE.png SECONDS COUNT [X,Y W,H]");

        var part = crop.SelectMany(pair => pair.Split(',')).Select(Number).ToArray() is [var x, var y, var width, var height]
            ? new Rect(x, y, width, height)
            : new Rect(0, 0, Screen.Width, Screen.Height);
        FilmSheet.Write(phone, file, Number(seconds), (int)Number(count), part);
    }

    /// <summary>One template alone, its texts set by "field=text".</summary>
    void Show(string rest)
    {
        if (Parts(rest) is not [var name, .. var fields])
            throw new InvalidOperationException("It takes a template: show TEMPLATE [field=text ...]");

        var loading = Bundle.Builtin.LoadAsync<Node>(name);
        phone.Until(() => loading.IsCompleted);
        var template = loading.Result ?? throw new InvalidOperationException($"There is no template '{name}'");

        alone?.Destroy();
        alone = new Box("show");
        alone.KeepAcrossScenes();
        alone.Add<Canvas>().Order = short.MaxValue;
        var ground = new Box("ground", alone) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One }.Add<Image>();
        ground.Color = new Rgba(0xF6, 0xE9, 0xD8);
        var shown = template.Clone(alone);
        foreach (var field in fields)
        {
            var at = field.IndexOf('=');
            var label = at > 0 ? shown.Search(field[..at])?.Below<Label>(sleeping: true).FirstOrDefault() : null;
            (label ?? throw new InvalidOperationException($"'{field}' names no text")).Text = field[(at + 1)..];
        }
        phone.Step();
    }

    void Stats()
    {
        var (frames, median, p95, worst, allocated) = phone.TakeStats();
        var used = Environment.CpuUsage.TotalTime - processorTime;
        processorTime += used;
        using var process = Process.GetCurrentProcess();
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"""
            frames: {frames}
            frames_painted: {phone.Window.Painted - painted}
            frame_ms_median: {median:0.00}
            frame_ms_p95: {p95:0.00}
            frame_ms_worst: {worst:0.00}
            frame_cpu_ms: {used.TotalMilliseconds / Math.Max(1, frames):0.00}
            frame_alloc_bytes: {allocated}
            memory_mb: {process.WorkingSet64 >> 20}
            memory_managed_mb: {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20}
            memory_textures_mb: {Texture.Bytes >> 20}
            memory_peak_mb: {process.PeakWorkingSet64 >> 20}
            since_touch_ms: {sinceTouch.Elapsed.TotalMilliseconds:0}
            start_s: {started:0.00}
            """));
        painted = phone.Window.Painted;
    }

    /// <summary>What is still in use, in one line, so that those of a long run make a table.</summary>
    void Memory()
    {
        var heap = GC.GetTotalMemory(forceFullCollection: true);
        var nodes = Scenes.All.Sum(Count);
        output.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"memory: {Environment.WorkingSet >> 20} MB resident, {heap / 1048576.0:0.0} MB heap, {Texture.Bytes >> 20} MB textures, "
            + $"{nodes} nodes, {Pending.Count} waits"));

        static int Count(Node node) => 1 + node.OwnChildren.Sum(Count);
    }

    static string[] Parts(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>"X,Y", counted from the top left.</summary>
    public static Vector2? Point(string text) =>
        text.Split(',') is [var x, var y] && TryNumber(x, out var left) && TryNumber(y, out var top)
            ? new(left, Screen.Height - top)
            : null;

    static (string Text, double? Number) SplitNumber(string text)
    {
        var space = text.LastIndexOf(' ');
        return space > 0 && TryNumber(text[(space + 1)..], out var number) ? (text[..space], number) : (text, null);
    }

    static bool TryNumber(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    static float Number(string text) =>
        TryNumber(text, out var number) ? number : throw new InvalidOperationException($"'{text}' is no number");

    static void Must(bool held, string otherwise)
    {
        if (!held) throw new InvalidOperationException(otherwise);
    }
}
