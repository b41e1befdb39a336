namespace Engine;

/// <summary>
/// Assets that come in one file. All loads of one asset give one object. Templates and data are built here and now, pictures and sounds are
/// decoded on workers: a load that needs none of them ends at once.
/// </summary>
public sealed class Bundle : Thing
{
    static readonly List<Bundle> loaded = [];

    /// <summary>
    /// The pages and sprites of closed bundles, for as long as they live on. A bundle that is opened again takes them, or ten items loaded
    /// one by one would each decode and hold their own copy of one page.
    /// </summary>
    static readonly Dictionary<(string Version, string Key), WeakReference<Thing>> detached = [];
    static Bundle? builtin;

    readonly BundleFile file;
    readonly SpriteSheet sheet;
    readonly Dictionary<string, SpriteSheet.Entry> sprites;

    // All assets created so far. Those that are also kept stay alive without other users.
    readonly Dictionary<string, WeakReference<Thing>> made = new(StringComparer.OrdinalIgnoreCase);
    readonly List<Thing> kept = [];
    readonly Dictionary<Thing, Task> arriving = [];
    readonly HashSet<string> building = new(StringComparer.OrdinalIgnoreCase);

    Bundle(BundleFile file, SpriteSheet sheet)
    {
        this.file = file;
        this.sheet = sheet;
        Name = file.Name;
        sprites = sheet.Sprites.ToDictionary(sprite => sprite.Name, StringComparer.OrdinalIgnoreCase);
        Names = [.. file.Paths.Where(path => path != SpriteSheet.Path && !path.StartsWith("pages/", StringComparison.Ordinal))
            .Select(path => Path.ChangeExtension(path, null)).Concat(sprites.Keys).Select(name => name.ToLowerInvariant()).Distinct()
            .Order(StringComparer.Ordinal)];
    }

    /// <summary>The program's own bundle. Its names are paths, such as "UI/System/Blackout".</summary>
    public static Bundle Builtin
    {
        get => builtin ??= OpenBuiltin();
        internal set => builtin = value;
    }

    public static IReadOnlyList<Bundle> Loaded => [.. loaded];

    /// <summary>In lower case, without extensions.</summary>
    public IReadOnlyList<string> Names { get; }

    /// <summary>
    /// Null when the file is damaged or has another checksum; 0 checks nothing. The stream may be closed afterwards, and its file deleted,
    /// but not written to.
    /// </summary>
    public static async Task<Bundle?> LoadAsync(Stream file, uint crc = 0)
    {
        var bundle = await Loop.Background(() =>
        {
            var content = file is FileStream onDisk ? BundleFile.Open(onDisk.Name) : BundleFile.Read(ReadAll(file));
            return crc != 0 && content?.Checksum != crc ? null : Open(content);
        });
        if (bundle is not null) loaded.Add(bundle);
        return bundle;
    }

    /// <summary>Releases all assets that nothing uses any more.</summary>
    public static async Task FreeUnusedAsync()
    {
        var all = builtin is null ? loaded : [.. loaded, builtin];
        foreach (var bundle in all) bundle.kept.Clear();
        await Loop.Background(() =>
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            Heap.ReturnFreePages();
        });
        foreach (var bundle in all)
        {
            foreach (var (name, asset) in bundle.made.ToArray())
            {
                if (asset.TryGetTarget(out var living)) bundle.kept.Add(living);
                else bundle.made.Remove(name);
            }
        }
    }

    /// <summary>Null when there is no such asset of that type. A mistake in a template fails with its file and line.</summary>
    public async Task<T?> LoadAsync<T>(string name) where T : Thing => (T?)await LoadAsync(typeof(T), name);

    public async Task<Thing?> LoadAsync(Type type, string name)
    {
        var waits = new List<Task>();
        var asset = Get(type, name, waits);
        foreach (var wait in waits) await wait;
        return asset.Live();
    }

    /// <summary>Closes the bundle. What was loaded from it lives on, or is destroyed under its users.</summary>
    public void Unload(bool destroyAssets)
    {
        if (destroyAssets)
        {
            foreach (var asset in made.Values.ToArray())
            {
                if (asset.TryGetTarget(out var living)) living.Destroy();
            }
        }
        else Detach();
        Destroy();
    }

    /// <summary>Loads still pending when a run ends never complete, and the next run must not wait for them.</summary>
    internal static void ForgetArriving()
    {
        foreach (var bundle in builtin is null ? loaded : [.. loaded, builtin]) bundle.arriving.Clear();
    }

    void Detach()
    {
        foreach (var (key, picture) in detached)
            if (!picture.TryGetTarget(out _)) detached.Remove(key);

        var pages = sheet.Pages.SelectMany(page => new[] { page.File, page.Weights }).OfType<string>();
        foreach (var key in pages.Concat(sprites.Keys.Select(name => name + ":sprite")))
            if (made.TryGetValue(key, out var asset) && Whole(asset) is not null) detached[(file.Version, key.ToLowerInvariant())] = asset;
    }

    private protected override void Release()
    {
        loaded.Remove(this);
        made.Clear();
        kept.Clear();
    }

    static ReadOnlyMemory<byte> ReadAll(Stream file)
    {
        using var bytes = new MemoryStream(file.CanSeek ? (int)(file.Length - file.Position) : 0);
        file.CopyTo(bytes);
        return bytes.GetBuffer().AsMemory(0, (int)bytes.Length);
    }

    internal static Bundle? Open(ReadOnlyMemory<byte> content) => Open(BundleFile.Read(content));

    static Bundle? Open(BundleFile? file)
    {
        if (file is null) return null;

        var sheet = file[SpriteSheet.Path] is { } text ? SpriteSheet.Read(System.Text.Encoding.UTF8.GetString(text.Span)) : new([], []);
        return sheet is null ? null : new Bundle(file, sheet);
    }

    internal static Bundle? Named(string name) => name.Equals("builtin", StringComparison.OrdinalIgnoreCase)
        ? Builtin
        : loaded.Find(bundle => bundle.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The asset itself. The tasks added to <paramref name="waits"/> must complete before it is shown.</summary>
    internal Thing? Get(Type type, string name, List<Task> waits)
    {
        if (Destroyed) return null;
        if (type.IsAssignableFrom(typeof(Texture)) && GetPicture(name, waits) is { } texture) return texture;
        if (type.IsAssignableFrom(typeof(Sprite)) && GetSprite(name, waits) is { } sprite) return sprite;
        if (type.IsAssignableFrom(typeof(AudioClip)) && GetSound(name, waits) is { } sound) return sound;
        if (type == typeof(DataAsset)) return GetDataAsset(name);
        if (!file.Has(name + ".xml")) return null;

        var asset = Known(name + ".xml", waits) ?? Build(name + ".xml", waits);
        return type.IsInstanceOfType(asset) ? asset : (asset as Node)?.Components.Find(type.IsInstanceOfType);
    }

    Thing Build(string path, List<Task> waits)
    {
        if (!building.Add(path)) throw new TemplateException(path, 1, "the template uses itself");

        try
        {
            var parts = new List<Task>();
            var asset = new TemplateReader(this, path, parts).Read(file[path]!.Value);
            Await(Task.WhenAll(parts), asset, waits);
            return Keep(path, asset);
        }
        finally
        {
            building.Remove(path);
        }
    }

    Sprite? GetSprite(string name, List<Task> waits)
    {
        var key = name + ":sprite";
        if (!sprites.TryGetValue(name, out var entry))
        {
            if (GetPicture(name, waits) is not { } whole) return null;

            return (Sprite)(Made(key) ?? Keep(key, new Sprite(whole, new(0, 0, whole.Width, whole.Height), new(0.5f)) { Name = name }));
        }

        var page = sheet.Pages[entry.Page];
        if (GetTexture(page.File, waits) is not { } texture || !IsOn(texture, entry.Area)) return null;

        var weights = page.Weights is { } file && GetTexture(file, waits) is { } map && IsOn(map, entry.Area) ? map : null;
        return (Sprite)(Made(key) ?? Keep(key, new Sprite(texture, entry.Area, entry.Pivot)
        {
            Name = entry.Name[(entry.Name.LastIndexOf('/') + 1)..],
            Border = entry.Border,
            Margin = entry.Margin,
            Density = entry.Density,
            Clear = 2,
            Weights = entry.Keys.Count > 0 ? weights : null,
            Keys = new(Key(0), Key(1), Key(2)),
        }));

        static bool IsOn(Texture page, Rect area) =>
            area is { X: >= 0, Y: >= 0, IsEmpty: false } && area.Right <= page.Width && area.Top <= page.Height;

        Rgba? Key(int index) => index < entry.Keys.Count ? entry.Keys[index] : null;
    }

    Thing? GetDataAsset(string path) => Made(path + ":data") ?? (file[path] is { } data
        ? Keep(path + ":data", new DataAsset(data.ToArray()) { Name = Path.GetFileNameWithoutExtension(path) })
        : null);

    AudioClip? GetSound(string name, List<Task> waits)
    {
        var path = BundleWriter.TakePath(name, 0);
        if (Known(path, waits) is AudioClip known) return known;
        var takes = new List<byte[]>();
        while (file[BundleWriter.TakePath(name, takes.Count)] is { } take) takes.Add(take.ToArray());
        if (AudioClip.Open(takes) is not { } clip) return null;

        clip.Name = Path.GetFileNameWithoutExtension(path);
        if (Audio.HasDevice) Await(Loop.Background(clip.Prepare), clip, waits);
        return (AudioClip)Keep(path, clip);
    }

    Texture? GetPicture(string name, List<Task> waits) => GetTexture(name + ".png", waits) ?? GetTexture(name + ".jpg", waits);

    Texture? GetTexture(string path, List<Task> waits)
    {
        if (Known(path, waits) is not Texture texture)
        {
            if (file.ReaderOf(path) is not { } reader || Texture.Open(reader, IsMixed(path)) is not { } opened) return null;

            opened.Name = Path.GetFileNameWithoutExtension(path);
            texture = (Texture)Keep(path, opened);
        }
        if (texture.Prepare() is { } work) Await(work, texture, waits);
        return texture;
    }

    /// <summary>A worker still decodes a part of the asset. Whoever loads it meanwhile waits, too.</summary>
    void Await(Task arrival, Thing asset, List<Task> waits)
    {
        var wait = ArriveAsync();
        if (wait.IsCompleted) return;

        arriving[asset] = wait;
        waits.Add(wait);

        async Task ArriveAsync()
        {
            try
            {
                await arrival;
            }
            finally
            {
                arriving.Remove(asset);
            }
        }
    }

    Thing? Known(string path, List<Task> waits)
    {
        var known = Made(path);
        if (known is not null && arriving.TryGetValue(known, out var rest)) waits.Add(rest);
        return known;
    }

    /// <summary>Pages of sprites that can be recoloured are mixed from two, never painted as they are.</summary>
    bool IsMixed(string path)
    {
        foreach (var page in sheet.Pages)
            if (page.Weights is not null && (page.File == path || page.Weights == path)) return true;
        return false;
    }

    Thing? Made(string key)
    {
        if (made.TryGetValue(key, out var asset)) return asset.TryGetTarget(out var living) ? living.Live() : null;

        return this != builtin && detached.TryGetValue((file.Version, key.ToLowerInvariant()), out asset) ? Whole(asset) : null;
    }

    static Thing? Whole(WeakReference<Thing> picture) =>
        picture.TryGetTarget(out var living) && living is Texture { Destroyed: false } or Sprite { Missing: false } ? living : null;

    Thing Keep(string key, Thing asset)
    {
        made[key] = new(asset);
        kept.Add(asset);
        return asset;
    }

    static Bundle OpenBuiltin()
    {
        var path = Installed.Find("builtin.bundle");
        if (path is not null && Open(BundleFile.Open(path)) is { } bundle)
        {
            builtin = bundle;  // known before its first asset is sought, or the whole file would be read for its checksum
            (bundle.Get(typeof(EngineSettings), EngineSettings.Asset, []) as EngineSettings)?.Apply();
            return bundle;
        }

        Log.Error(path is null ? "The program's own bundle is missing: build the content" : $"{path} is damaged: delete it, and build the content");
        return new(BundleFile.Read("bundle 1 builtin\n\n"u8.ToArray())!, new([], []));
    }
}
