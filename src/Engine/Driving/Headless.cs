namespace Engine;

using System.Diagnostics;
using System.Globalization;
using System.Text;

/// <summary>Runs the whole engine without display, audio device or real time. A process can have one at a time.</summary>
public sealed partial class Headless : IDisposable
{
    /// <summary>Seconds of one step.</summary>
    public const double Frame = 1 / 60.0;

    readonly HiddenWindow window = new();
    readonly SynchronizationContext? before = SynchronizationContext.Current;
    readonly List<(double Seconds, long Bytes)> steps = new(1000);

    Headless(int seed)
    {
        Dice.Seed(seed);
        Time.Simulated = true;
        Now = DateTime.UtcNow;
        Loop.Start();
        Device.Window = window;
    }

    /// <summary>Bytes that the last step allocated on this thread.</summary>
    public long Allocated { get; private set; }

    /// <summary>The date, which follows the steps from wherever it is set. Work begun before still goes by the old one.</summary>
    public DateTime Now
    {
        get => Time.UtcNow;
        set
        {
            Errands.AwaitAll(IsPatient);
            Time.SimulatedStart = value.AddSeconds(-Time.Real);
        }
    }

    /// <summary>Work runs outside the loop, such as a server call.</summary>
    public bool IsBusy => Errands.Any;

    /// <summary>No frame goes ahead of an answer, however slow the machine is.</summary>
    public bool IsPatient { get; set; }

    /// <summary>Simulates a slow line: gets a call or an address, and returns the seconds by which the answer is late.</summary>
    public Func<string, double>? Delay { set => Errands.Delay = value; }

    /// <summary>Whether some program shows web pages.</summary>
    public bool HasBrowser { set => window.HasBrowser = value; }

    public event Action? Stepped;

    public static Headless Start(int seed = 1) => new(seed);

    /// <summary>
    /// Bytes that so many frames allocate: the least of three tries, since the runtime itself adds a little now and then.
    /// </summary>
    public long Garbage(int frames = 1)
    {
        var least = long.MaxValue;
        for (var tries = 0; tries < 3 && least > 0; tries++)
        {
            var sum = 0L;
            for (var frame = 0; frame < frames; frame++)
            {
                Step();
                sum += Allocated;
            }
            least = Math.Min(least, sum);
        }
        return least;
    }

    /// <summary>One frame, after all that runs outside the loop has answered.</summary>
    public void Step()
    {
        Errands.AwaitAll(IsPatient);
        StepUnanswered();
    }

    /// <summary>One frame, although an answer may be missing.</summary>
    public void StepUnanswered()
    {
        // A test framework gives each test a context of its own, in which no timer would begin.
        Loop.Start();
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        var begun = Stopwatch.GetTimestamp();
        Loop.Step(Frame);
        var seconds = Stopwatch.GetElapsedTime(begun).TotalSeconds;
        Allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        if (steps.Count < 100_000) steps.Add((seconds, Allocated));
        Stepped?.Invoke();
    }

    /// <summary>Medians of the steps since the last call, the time that 95 of 100 kept within, and the longest.</summary>
    public (int Frames, double MedianMs, double P95Ms, double WorstMs, long MedianBytes) TakeStats()
    {
        if (steps.Count == 0) return default;

        var times = steps.Select(step => step.Seconds * 1000).Order().ToArray();
        var bytes = steps.Select(step => step.Bytes).Order().ToArray();
        steps.Clear();
        return (times.Length, times[times.Length / 2], times[times.Length * 95 / 100], times[^1], bytes[bytes.Length / 2]);
    }

    /// <summary>What can be read.</summary>
    public IEnumerable<string> Texts() =>
        Sight.Of(node => !string.IsNullOrEmpty(Sight.TextOf(node))).Select(seen => Sight.TextOf(seen.Node)!).Reverse();

    /// <summary>The names of all that runs, one a line, with texts and places from the top left.</summary>
    public string Tree()
    {
        var lines = new StringBuilder();
        foreach (var root in Scenes.Roots.Concat(Scenes.All).Distinct()) Write(root, 0);
        return lines.ToString();

        void Write(Node node, int depth)
        {
            if (!node.Running) return;

            lines.Append(' ', depth * 2).Append(node.Name);
            if (node is Box box)
            {
                Vector3 corner = box.Corner(1), far = box.Corner(3);
                lines.Append(
                    CultureInfo.InvariantCulture, $" {corner.X:0},{Screen.Height - corner.Y:0} {far.X - corner.X:0}x{corner.Y - far.Y:0}");
            }
            if (node.Get<Label>() is { } label) lines.Append($" \"{label.Text.ReplaceLineEndings("|")}\"");
            lines.AppendLine();
            foreach (var child in node.OwnChildren) Write(child, depth + 1);
        }
    }

    /// <summary>Whether each step paints its picture, as a display would have it. Else only shots do.</summary>
    public bool Paints { get => window.Paints; set => window.Paints = value; }

    /// <summary>Paints the current frame without saving it.</summary>
    public void Paint() => window.PaintOnce();

    /// <summary>Writes the picture of this moment as a PNG file, or as a JPEG if the name ends in .jpg.</summary>
    public void Shot(string path) =>
        Write(path, Path.GetExtension(path) == ".jpg" ? window.Look().ToJpeg(quality: 85) : window.Look().ToPng());

    internal static void Write(string path, byte[] bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, bytes);
    }

    /// <summary>What the desktop would have shown while the window was away. A call of the last part clicks it.</summary>
    public IReadOnlyList<(string Title, string Text, Action Click)> Notices => window.Notices;

    internal HiddenWindow Window => window;

    public void Run(double seconds)
    {
        for (var steps = (int)Math.Round(seconds / Frame); steps > 0; steps--) Step();
    }

    /// <summary>Steps until the condition holds; false when it doesn't within the simulated seconds.</summary>
    public bool Until(Func<bool> condition, double seconds = 10)
    {
        for (var steps = (int)Math.Round(seconds / Frame); steps > 0 && !condition(); steps--) Step();
        return condition();
    }

    public void Dispose()
    {
        Loop.Stop();
        Device.Window = null;
        window.Dispose();
        Gpu.Release();
        SynchronizationContext.SetSynchronizationContext(before);
    }
}
