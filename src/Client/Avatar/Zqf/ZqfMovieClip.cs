namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>A symbol: layers of key frames on a clock that runs forwards and starts again at 0.</summary>
public sealed class ZqfMovieClip
{
    readonly List<ZqfLayer> layers = [];
    bool meshed;

    internal ZqfMovieClip(string name) => Name = name;

    internal ZqfMovieClip(string name, ZqfTreeReader reader) : this(name)
    {
        if (reader.ReadNodeCode() != RENDERABLE_TYPES.MOVIE_CLIP) return;

        TimeTotal = reader.File.Read<uint>();
        while (reader.ReadNodeCode() == RENDERABLE_TYPES.LAYER) layers.Add(reader.Nested(() => new ZqfLayer(reader)));

        FollowsParent = Items.All(item => item.Name.Contains("Bitmap_"));
        NestedClips = [.. Items.SelectMany(item => item.Clips).Distinct()];
        IsAnimated = layers.Any(layer => layer.Frames.Count > 1) || NestedClips.Any(clip => clip.IsAnimated);
    }

    public string Name { get; }
    public IReadOnlyList<ZqfLayer> Layers => layers;

    /// <summary>In milliseconds, like <see cref="Elapsed"/>.</summary>
    public uint TimeTotal { get; }
    public uint Elapsed { get; private set; }

    /// <summary>Some layer in it, however deep, has more than one key frame.</summary>
    public bool IsAnimated { get; }

    /// <summary>The rectangle around the items of each layer's first key frame, as the file states them.</summary>
    public Rect Rect => layers.Select(layer => layer.Rect).DefaultIfEmpty().Aggregate(UnionRect);

    /// <summary>Nested, a clip of bitmaps runs in step with its parent; any other keeps its own clock.</summary>
    internal bool FollowsParent { get; }

    ZqfMovieClip[] NestedClips { get; } = [];

    IEnumerable<ZqfRenderable> Items => layers.SelectMany(layer => layer.Frames).SelectMany(frame => frame.Renderables);

    /// <summary>A symbol that is missing has no layers, nor has a damaged one, whose fault goes to the log.</summary>
    public static ZqfMovieClip Read(string symbol, ZqfObjectReader reader)
    {
        try
        {
            return new ZqfTreeReader(reader).ReadSymbol(symbol)!;
        }
        catch (InvalidDataException fault)
        {
            Log.Error($"The symbol '{symbol}' of the vector file '{reader.Filename}' is refused: {fault.Message}");
            return new(symbol);
        }
    }

    internal void MeshBuild(ZqfObjMovieClip player)
    {
        if (meshed) return;

        meshed = true;
        for (var i = layers.Count - 1; i >= 0; i--) layers[i].MeshBuild(player);
    }

    /// <summary>Shows the present time, then advances. What passes beyond the end is dropped.</summary>
    internal void Update(in ZqfPlacement above)
    {
        var own = above with { Elapsed = Elapsed };
        for (var i = layers.Count - 1; i >= 0; i--)
        {
            layers[i].Update(own);
            above.Player.StepNearer();
        }
        var later = Elapsed + (uint)(above.Delta * 1000);
        Elapsed = later < TimeTotal ? later : 0;
    }

    internal void UpdateNested(in ZqfPlacement above)
    {
        if (FollowsParent) Elapsed = above.Elapsed;
        above.Player.PushZ();
        Update(above);
        above.Player.PopZ();
    }

    /// <summary>Moves every clock in it round by so many milliseconds.</summary>
    internal void Skip(long milliseconds)
    {
        if (TimeTotal > 0) Elapsed = (uint)((Elapsed + milliseconds) % TimeTotal);
        foreach (var clip in NestedClips) clip.Skip(milliseconds);
    }
}
