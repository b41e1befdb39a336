/*
 * Maps the first word of each script line to an action on the headless phone and plays the lines
 * in order. Run splits a line, looks up the word and calls its action with the rest. An action
 * reports failure by throwing; Run catches that, writes it with the texts on show and returns
 * false. Points, numbers and seconds are parsed by the static helpers at the end, which the
 * actions share.
 */
namespace Engine;

using System.Diagnostics;
using System.Globalization;

/// <summary>Plays a script on a phone without display: one word and what it needs a line. The first step that fails ends it.</summary>
public sealed class Driver
{
    /// <summary>Seconds from seeing something to touching it. Meanwhile popups come to rest.</summary>
    const double reaction = 0.4;

    readonly Headless phone;
    readonly TextWriter output;
    readonly Dictionary<string, Action<string>> words = [];
    /// <summary>
    /// Seconds from the start of the process until this driver is constructed; Stats prints it as
    /// start_s.
    /// </summary>
    readonly double started = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
    /// <summary>
    /// The canvas that the last "show" built, kept so that the next one can destroy it.
    /// </summary>
    Node? alone;
    bool quit;

    public Driver(Headless phone, TextWriter output)
    {
        (this.phone, this.output) = (phone, output);
        words["wait"] = Wait;
        words["tap"] = rest => Touch(rest, (point, _) => phone.Tap(point));
        words["hold"] = rest => Touch(rest, (point, seconds) => phone.Hold(point, seconds ?? 1));
        words["drag"] = Drag;
        words["wheel"] = rest => phone.Wheel(Number(rest));
        words["type"] = phone.Type;
        words["press"] = phone.Press;
        words["back"] = _ => phone.Press("Escape");
        // "see" and "miss" look once and fail at once, whereas "wait" keeps looking until its time
        // is up.
        words["see"] = rest => Must(phone.Find(rest) != null, $"'{rest}' isn't shown");
        words["miss"] = rest => Must(phone.Find(rest) == null, $"'{rest}' is shown");
        words["show"] = Show;
        words["shot"] = phone.Shot;
        words["tree"] = _ => output.Write(phone.Tree());
        words["step"] = rest => phone.Run(rest == "" ? Headless.Frame : Number(rest));
        words["stats"] = _ => Stats();
        words["quit"] = _ => Quit();
    }

    /// <summary>Adds a word, or gives one another meaning.</summary>
    public Action<string> this[string word]
    {
        // The built-in words are registered in the constructor, so setting one of them here
        // replaces it.
        set => words[word] = value;
    }

    /// <summary>The last line that was played.</summary>
    public int Line { get; private set; }

    public void Quit() => quit = true;

    /// <summary>True if every step succeeded.</summary>
    /// <param name="after">Lines to leave out.</param>
    public bool Run(IEnumerable<string> script, int after = 0)
    {
        // Skipped, blank and comment lines count too, so Line matches the script's own numbering:
        // with after = 3, the first line read is number 4.
        Line = after;
        foreach (var line in script.Skip(after))
        {
            // Checked before Line moves on, so after a quit Line still names the line that asked
            // for it. Nothing clears the flag, so a later Run plays nothing.
            if (quit) return true;

            Line++;
            var step = line.Trim();
            if (step == "" || step.StartsWith('#')) continue;

            var space = step.IndexOf(' ');
            // "wait Play now 5" gives the word "wait" and the rest "Play now 5".
            var (word, rest) = space < 0 ? (step, "") : (step[..space], step[(space + 1)..].Trim());
            try
            {
                if (!words.TryGetValue(word, out var act)) throw new InvalidOperationException($"There is no word '{word}'. There are: {string.Join(", ", words.Keys)}");

                act(rest);
                output.WriteLine($"{Line} {step}");
            }
            catch (Exception failure)
            {
                output.WriteLine($"{Line} {step}: FAILED: {failure.Message}. There is: {string.Join(" | ", phone.Texts())}");
                return false;
            }
        }
        return true;
    }

    void Wait(string rest)
    {
        // A number at the end is taken as the time limit: "Play now 5" looks for "Play now" for 5
        // seconds, and "Play now" alone gets 10.
        var (what, number) = SplitNumber(rest);
        var seconds = number ?? 10;
        Must(phone.Until(() => phone.Find(what) != null, seconds), $"'{what}' didn't come within {seconds} s");
    }

    void Touch(string rest, Action<Vector2, double?> act)
    {
        var (what, seconds) = SplitNumber(rest);
        // Coordinates are touched at once, without the wait and pause that a text gets. Y is
        // flipped: on a screen 1000 high, "100,200" becomes (100, 800).
        if (Point(what) is { } point)
        {
            act(point, seconds);
            return;
        }

        // The number may belong to the text, so both readings are tried: "Level 3" prefers a text
        // "Level 3" over "Level". The result is ignored because the search below throws if neither
        // is there.
        phone.Until(() => phone.Find(rest) != null || phone.Find(what) != null);
        phone.Run(reaction);
        // Searched again after the pause, because the target may have moved or gone in the
        // meantime.
        act((phone.Find(rest) ?? phone.Find(what) ?? throw new InvalidOperationException($"'{what}' isn't shown")).Center, seconds);
    }

    void Drag(string rest)
    {
        // The points are split at spaces, so neither may contain one: "10,20 30,40".
        if (rest.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var first, var second] || Point(first) is not { } from || Point(second) is not { } to)
            throw new InvalidOperationException("It takes two points: drag X,Y X,Y");

        phone.Drag(from, to);
    }

    /// <summary>One template alone, its texts set by "field=text".</summary>
    void Show(string rest)
    {
        var parts = rest.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts is not [var name, .. var fields]) throw new InvalidOperationException("It takes a template: show TEMPLATE [field=text ...]");

        var loading = Bundle.Builtin.LoadAsync<Node>(name);
        // Keeps the phone running while the template loads.
        phone.Until(() => loading.IsCompleted);
        var template = loading.Result ?? throw new InvalidOperationException($"There is no template '{name}'");

        alone?.Destroy();
        alone = new Box("show");
        alone.Add<Canvas>().Order = short.MaxValue;
        var ground = new Box("ground", alone) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One }.Add<Image>();
        ground.Color = new Rgba(0xF6, 0xE9, 0xD8);
        var shown = template.Clone(alone);
        foreach (var field in fields)
        {
            // Cut at the first '=', so the text may hold more of them but no space, since the
            // fields were split at spaces. A field without a name before '=' fails the step.
            var at = field.IndexOf('=');
            var label = at > 0 ? shown.Search(field[..at])?.Below<Label>(sleeping: true).FirstOrDefault() : null;
            (label ?? throw new InvalidOperationException($"'{field}' names no text")).Text = field[(at + 1)..];
        }
        phone.Step();
    }

    void Stats()
    {
        var (frames, median, p95, allocated) = phone.TakeStats();
        // The invariant culture keeps the decimal point the same on every machine. Shifting by 20
        // turns bytes into units of 1,048,576.
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"""
            frames: {frames}
            frame_ms_median: {median:0.00}
            frame_ms_p95: {p95:0.00}
            frame_alloc_bytes: {allocated}
            memory_mb: {Process.GetCurrentProcess().WorkingSet64 >> 20}
            start_s: {started:0.00}
            """));
    }

    /// <summary>"X,Y", counted from the top left.</summary>
    static Vector2? Point(string text) =>
        text.Split(',') is [var x, var y] && TryNumber(x, out var left) && TryNumber(y, out var top) ? new(left, Screen.Height - top) : null;

    /// <summary>
    /// Only a number after the last space is split off, and something must stand before it: "5"
    /// alone stays a text.
    /// </summary>
    static (string Text, double? Number) SplitNumber(string text)
    {
        var space = text.LastIndexOf(' ');
        return space > 0 && TryNumber(text[(space + 1)..], out var number) ? (text[..space], number) : (text, null);
    }

    static bool TryNumber(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    static float Number(string text) => TryNumber(text, out var number) ? number : throw new InvalidOperationException($"'{text}' is no number");

    static void Must(bool held, string otherwise)
    {
        if (!held) throw new InvalidOperationException(otherwise);
    }
}
