namespace Engine;

/// <summary>"config/engine.xml" of the program's own bundle: what the engine must know of the game before anything shows.</summary>
sealed class EngineSettings : Thing
{
    public const string Asset = "config/engine";

    /// <summary>From back to front; the layer without a name lies behind them.</summary>
    [FromTemplate] string[] sortLayers = [];
    [FromTemplate] string[] mixerGroups = [];

    /// <summary>Decibels by which the mix of all sounds is raised.</summary>
    [FromTemplate] float loudness;
    [FromTemplate] NamedColor[] colors = [];
    [FromTemplate] Sprite? scrollBar;
    [FromTemplate] Sprite? keyFrame;

    public void Apply()
    {
        ScrollView.BarSprite = scrollBar;
        KeyFocus.FrameSprite = keyFrame;
        SortLayers.Set(["", .. sortLayers]);
        foreach (var group in mixerGroups) Mixer.Add(group);
        Audio.Gain = MathF.Pow(10, loudness / 20);
        foreach (var color in colors) Palette.Set(color.Name, color.Value);
    }

    sealed class NamedColor
    {
        [FromTemplate] public string Name { get; private set; } = null!;
        [FromTemplate] public Color Value { get; private set; }
    }
}
