namespace Desktop;

/// <summary>What the program was started with.</summary>
sealed record CommandLine(string? Data, string? Script, string? Shots)
{
    public const string Help = """
        Usage: ./play [--data DIR]
               ./drive SCRIPT [--data DIR] [--shots DIR]

        ./play starts the game in a window. ./drive plays a script without a display; README.md lists its words.

          --data DIR    where the player's data lie: for ./play by default ~/.local/share/nestaval, for ./drive a temporary folder
          --shots DIR   saves a picture of every scene and screen that the script passes
          --help        shows this text
        """;

    static readonly string[] options = ["--data", "--drive", "--shots"];

    public static bool AsksForHelp(string[] args) => args.Any(arg => arg is "--help" or "-h");

    /// <summary>Takes "--option VALUE" and "--option=VALUE".</summary>
    public static CommandLine Parse(string[] args)
    {
        var values = new Dictionary<string, string>();
        for (var i = 0; i < args.Length; i++)
        {
            var parts = args[i].Split('=', 2);
            var name = parts[0];
            if (!options.Contains(name)) throw new StartException($"'{args[i]}' is no option of this program; --help lists them.");

            var value = parts.Length == 2 ? parts[1] : args.ElementAtOrDefault(++i);
            if (string.IsNullOrWhiteSpace(value) || value.StartsWith("--", StringComparison.Ordinal))
                throw new StartException($"{name} needs {(name == "--drive" ? "a script" : "a folder")} after it.");
            if (!values.TryAdd(name, Path.GetFullPath(value))) throw new StartException($"{name} is given twice.");
        }

        var line = new CommandLine(
            Data: values.GetValueOrDefault("--data"),
            Script: values.GetValueOrDefault("--drive"),
            Shots: values.GetValueOrDefault("--shots"));
        if (line is { Script: null, Shots: not null }) throw new StartException("--shots works only with a script, through ./drive.");
        if (line.Script is { } script && !File.Exists(script)) throw new StartException($"There is no script {script}.");

        return line;
    }
}
