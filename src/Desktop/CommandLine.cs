/*
 * Turns the arguments into one checked record, or throws a StartException that tells the user what
 * is wrong. Parse first gathers the values by option, then builds the record, and last refuses
 * options that don't go together, so their order on the line doesn't matter.
 */
namespace Desktop;

using Varnel.Ostrel;

/// <summary>What the program was started with.</summary>
sealed record CommandLine(string? Data, string? Script, string? Shots, string? Trace, SceneType? Scene, string Link)
{
    /// <summary>The scripts that start the program show it without building anything.</summary>
    public static string Help => new StreamReader(typeof(CommandLine).Assembly.GetManifestResourceStream("Help.txt")!).ReadToEnd();

    /// <summary>How addresses begin that open the game.</summary>
    const string LinkStart = "nestaval://";

    static readonly string[] options = ["--data", "--drive", "--shots", "--trace", "--scene"];

    /// <summary>
    /// Has to be asked before Parse, which refuses --help like any unknown word.
    /// </summary>
    public static bool AsksForHelp(string[] args) => args.Any(arg => arg is "--help" or "-h");

    /// <summary>Takes "--option VALUE" and "--option=VALUE".</summary>
    public static CommandLine Parse(string[] args)
    {
        var values = new Dictionary<string, string>();
        var link = "";
        for (var i = 0; i < args.Length; i++)
        {
            if (args[i].StartsWith(LinkStart, StringComparison.OrdinalIgnoreCase))
            {
                // A later link replaces an earlier one, whereas an option given twice is refused.
                link = args[i];
                continue;
            }

            // Only the first '=' divides, so "--data=a=b" has the value "a=b".
            var parts = args[i].Split('=', 2);
            var name = parts[0];
            if (name is "--install" or "--uninstall") throw new StartException($"{name} stands alone: ./play {name}");
            if (!options.Contains(name)) throw new StartException($"'{args[i]}' is no option of this program; --help lists them.");

            // Without '=' the next argument is the value, and ++i keeps the loop from reading it
            // again as an option. Past the end it is null.
            var value = parts.Length == 2 ? parts[1] : args.ElementAtOrDefault(++i);
            if (name == "--drive" && value is null) throw new StartException("./drive needs a script: ./drive SCRIPT");
            // So "--data --trace x" reports a missing folder instead of using one called
            // "--trace".
            if (string.IsNullOrWhiteSpace(value) || value.StartsWith("--", StringComparison.Ordinal))
                throw new StartException($"{name} needs {KindOfValue(name)} after it.");
            // Paths are resolved against the current directory here, so a later change of
            // directory doesn't move them.
            if (!values.TryAdd(name, name == "--scene" ? value : Path.GetFullPath(value)))
                throw new StartException($"{name} is given twice.");
        }

        var line = new CommandLine(
            Data: values.GetValueOrDefault("--data"),
            Script: values.GetValueOrDefault("--drive"),
            Shots: values.GetValueOrDefault("--shots"),
            Trace: values.GetValueOrDefault("--trace"),
            Scene: values.TryGetValue("--scene", out var scene) ? ParseScene(scene) : null,
            Link: link);
        if (line is { Script: null, Shots: not null }) throw new StartException("--shots works only with a script, through ./drive.");
        if (line is { Script: not null, Trace: not null }) throw new StartException("--trace works only in a window, through ./play.");
        if (line is { Script: not null, Link: not "" }) throw new StartException("Scripts follow links by their word 'open'.");
        if (line.Script is { } script && !File.Exists(script)) throw new StartException($"There is no script {script}.");

        return line;
    }

    /// <summary>By the name of its type or of its template.</summary>
    public static SceneType ParseScene(string name)
    {
        // Enum.Parse would also take numbers such as "3", so only exact names, case included, get
        // to it; all others are looked up as templates.
        if (Enum.GetNames<SceneType>().Contains(name)) return Enum.Parse<SceneType>(name);
        return SceneTypeExtention.TryGetKey(name, out var scene) ? scene : throw new StartException($"There is no scene {name}.");
    }

    static string KindOfValue(string option) => option switch
    {
        "--drive" => "a script",
        "--scene" => "a name",
        "--trace" => "a file",
        _ => "a folder",
    };
}
