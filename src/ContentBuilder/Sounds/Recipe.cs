namespace ContentBuilder.Sounds;

/// <summary>How a thing sounds: an instrument, or an effect that plays one note of itself.</summary>
sealed class Recipe
{
    public List<Layer> Layers { get; } = [];

    /// <summary>Note and seconds of each take of a recipe that is itself an effect.</summary>
    public List<(double Note, double Seconds)> Takes { get; } = [];

    public RoomSize? Room { get; private set; }
    public double? Loud { get; private set; }

    public static Recipe Read(string file)
    {
        var recipe = new Recipe();
        foreach (var line in SourceLine.Read(file))
        {
            switch (line.Words)
            {
                case ["alone", var note, var milliseconds, .. var cents]:
                    var higher = cents is [var by] ? line.Number(by) / 100 : 0;
                    recipe.Takes.Add((Pitch.Parse(note, line) + higher, Math.Max(1, line.Number(milliseconds)) / 1000));
                    break;
                case ["room", ..]: recipe.Room = RoomSize.Parse(line); break;
                case ["loud", var loud]: recipe.Loud = line.Number(loud); break;
                default: recipe.Layers.Add(Layer.Parse(line)); break;
            }
        }
        return recipe.Layers.Count > 0 ? recipe : throw new ContentException(file, 1, "the recipe is empty");
    }
}
