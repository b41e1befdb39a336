namespace Varnel.Ostrel.Server;

using System.Runtime.CompilerServices;
using Varnel.Ostrel.Server.World;

/// <summary>What a local server is started with.</summary>
public sealed record ServerOptions
{
    /// <summary>Where the world and the players' pictures are kept.</summary>
    public required string Data { get; init; }

    /// <summary>The built content: <c>manifest/</c>, <c>bundles/</c>, <c>art/</c>, <c>pages/</c> and <c>master/</c>.</summary>
    public string Content { get; init; } = FindContent();

    /// <summary>What is built for the server alone: the entries of each kind of content, and <c>rules/</c>.</summary>
    public string World { get; init; } = Path.Combine(FindContent(), "world");

    /// <summary>Counts when a new world begins.</summary>
    public Population Population { get; init; } = Population.Town;

    public NewPlayer NewPlayer { get; init; } = NewPlayer.Tutorial;

    /// <summary>Whether announcements greet a player who arrives in the room. Scripts and tests mostly do without.</summary>
    public bool Popups { get; init; }

    /// <summary>Whether login boards are stamped. Scripts do without, or each would begin with their scene and their rewards.</summary>
    public bool LoginBoards { get; init; } = true;

    /// <summary>Whether a photo greets the player once a day.</summary>
    public bool PickupPhotos { get; init; } = true;

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Makes every draw repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>The only device that may sign up; empty until it is known, and null for any. Copies of these options share it.</summary>
    public StrongBox<string?> Device { get; init; } = new();

    /// <summary>Copies of these options share them.</summary>
    public Port ApiPort { get; init; } = new();
    public Port WebPort { get; init; } = new();

    /// <summary>Hears one line for each call, without its contents. A line that reports a fault contains "failed: ".</summary>
    public Action<string> Log { get; init; } = _ => { };

    /// <summary>Fails calls that change a document which they only read, or store one that would come back different.</summary>
    public bool Strict { get; init; }

    /// <summary>Calls that a test wants to go wrong.</summary>
    public Mishaps Mishaps { get; init; } = new();

    /// <summary>The build folder of a source tree, else what lies beside the program.</summary>
    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "build") is var built && Directory.Exists(Path.Combine(built, "bundles"))) return built;
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
