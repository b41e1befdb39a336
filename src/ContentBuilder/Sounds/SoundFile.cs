namespace ContentBuilder.Sounds;

/// <summary>One sound of the game: its key, the source to render, and every file that the result depends on.</summary>
public sealed record SoundFile(string Key, string Source, IReadOnlyList<string> Inputs)
{
    /// <summary>"bgm", "se", "jingle" or "voice": the folder that the game looks for it in.</summary>
    public string Group => Key[..Key.IndexOf('_')];
}
