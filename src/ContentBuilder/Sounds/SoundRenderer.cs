namespace ContentBuilder.Sounds;

/// <summary>Turns a sound's source into the OGG that the game plays.</summary>
public static class SoundRenderer
{
    public static byte[] Render(string file) => Path.GetExtension(file) switch
    {
        ".ogg" => File.ReadAllBytes(file),
        var kind => throw new SoundException(file, 1, $"{kind} can't be rendered yet"),
    };
}
