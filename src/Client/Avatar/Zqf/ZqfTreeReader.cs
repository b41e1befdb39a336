namespace Varnel.Ostrel.Avatar.Zqf;

using static ZqfObjectDef;

/// <summary>The reading of one symbol with all that is nested in it. It refuses files that would never let it end.</summary>
sealed class ZqfTreeReader(ZqfObjectReader file)
{
    const int MostDepth = 64, MostNodes = 20_000, MostValues = 4_000_000;

    readonly HashSet<string> openSymbols = [];
    int depth, nodes, values;

    public ZqfObjectReader File => file;

    /// <summary>Null for a symbol inside itself. One that the file lacks has no layers.</summary>
    public ZqfMovieClip? ReadSymbol(string symbol)
    {
        if (!openSymbols.Add(symbol)) return null;

        var before = file.Position;
        var clip = Nested(() => file.JumpTo(symbol) ? new ZqfMovieClip(symbol, this) : new ZqfMovieClip(symbol));
        file.Position = before;
        openSymbols.Remove(symbol);
        return clip;
    }

    /// <summary>Reads one node of the tree.</summary>
    public T Nested<T>(Func<T> read)
    {
        if (++depth > MostDepth) throw new InvalidDataException($"it is nested more than {MostDepth} deep");
        if (++nodes > MostNodes) throw new InvalidDataException($"it has more than {MostNodes} nodes");

        var node = read();
        depth--;
        return node;
    }

    /// <summary>The code of the next node or tag. The end of the file ends whatever is open.</summary>
    public TAG_TYPES ReadTag()
    {
        Count(1);
        return file.Eof ? TAG_TYPES.TAG_END : file.Read<TAG_TYPES>();
    }

    public RENDERABLE_TYPES ReadNodeCode() => (RENDERABLE_TYPES)ReadTag();

    public string ReadString()
    {
        var before = file.Position;
        var text = file.ReadString();
        Count((int)(file.Position - before));
        return text;
    }

    public T[] ReadArray<T>(int count, Func<T> read)
    {
        Count(count);
        var array = new T[count];
        for (var i = 0; i < count; i++) array[i] = read();
        return array;
    }

    void Count(int more)
    {
        if ((values += more) > MostValues) throw new InvalidDataException($"it has more than {MostValues} values");
    }
}
