/*
 * Keeps the registered texts and rectangles by id and collects their changes for
 * NativeTextPlatform. Init must come first, as texts and rectangles added before it are ignored.
 * Each Update gathers the waiting removals, moved layouts and changed real-time texts into lists
 * and sends them in one call, while other changed texts go to the image queue. Clear empties the
 * service for a new scene and leaves it initialized; Dispose ends it until the next Init.
 */
namespace Corvel.UI;

/// <summary>Sends texts to their renderer, all that have changed at once, by the screen that they belong to.</summary>
public static partial class NativeTextService
{
    /// <summary>
    /// May still hold ids of removed texts, which TextsOf passes over.
    /// </summary>
    static readonly Dictionary<int, HashSet<int>> group = [];
    static readonly Dictionary<int, NativeText> texts = [];
    static readonly Dictionary<int, NativeTextRect> maskLayouts = [], clipLayouts = [];
    static readonly List<string> textParams = [], layoutParams = [], removeParams = [];
    /// <summary>
    /// Removals wait here for the next Update, also those that Clear has queued. The platform
    /// handles them before the texts, so a changed text whose id was removed and added again in
    /// between ends up shown.
    /// </summary>
    static readonly Queue<RemoveRequest> removeRequests = [];

    public static bool Initialized { get; private set; }

    public static void Init(Vector2 canvasSize, NativeTextInlineIconSettings? settings)
    {
        if (Initialized) return;

        NativeTextPlatform.Init();
        NativeTextPlatform.ClearInlineIconSetting();
        NativeTextInlineIconCalculator.Init(settings);
        // The call above has just filled this table. It is empty without settings, and then no
        // icon is sent.
        foreach (var (tag, sprite) in NativeTextInlineIconCalculator.KeyAndImageDictionary)
            NativeTextPlatform.AddInlineIconSetting(tag, sprite.ToPng());
        Initialized = true;
    }

    /// <summary>Called every second frame by the stack of screens, and by texts that can't wait for it.</summary>
    public static void Update()
    {
        if (!Initialized) return;

        textParams.Clear();
        layoutParams.Clear();
        removeParams.Clear();
        while (removeRequests.TryDequeue(out var request)) removeParams.Add(Json.Write(request));
        // This looks at the queue before the loop below fills it, so ids queued there wait for the
        // next Update unless the subscription still runs.
        if (updateTextureQueue.Count > 0) StartCreateUpdate();

        // Layouts are listed with masks first, then texts, then clips.
        AddLayouts(maskLayouts);
        foreach (var text in texts.Values)
        {
            // IsLayoutDirty stands first, so that it also runs for texts that are shown as images.
            if (text.IsLayoutDirty() && text.IsRealTime) layoutParams.Add(text.GetLayoutJson());
            if (!text.IsTextDirty) continue;

            text.ResetChange();
            if (text.IsRealTime) textParams.Add(text.GetTextJson());
            else if (text.DisplayEnable) QueueImage(text.Id);
        }
        AddLayouts(clipLayouts);

        if (textParams.Count + layoutParams.Count + removeParams.Count > 0)
            NativeTextPlatform.Update(Json.Write(removeParams), Json.Write(layoutParams), Json.Write(textParams));
    }

    /// <summary>Lets go of everything, as when the scene changes.</summary>
    public static void Clear()
    {
        StopCreateUpdate();
        group.Clear();
        updateTextureQueue.Clear();
        foreach (var id in texts.Keys) removeRequests.Enqueue(new(id, 0));
        foreach (var id in maskLayouts.Keys) removeRequests.Enqueue(new(id, (int)RectType.Mask));
        foreach (var id in clipLayouts.Keys) removeRequests.Enqueue(new(id, (int)RectType.Clip));
        texts.Clear();
        maskLayouts.Clear();
        clipLayouts.Clear();
        // Must follow texts.Clear, as ClearCache spares pictures that a registered text shows.
        // With no texts and a minimum of 0, all are destroyed.
        ClearCache(0, unload: true).Forget();
    }

    public static void Dispose()
    {
        StopCreateUpdate();
        texts.Clear();
        clipLayouts.Clear();
        maskLayouts.Clear();
        NativeTextPlatform.ClearInlineIconSetting();
        NativeTextPlatform.Destroy();
        Initialized = false;
    }

    public static void AddText(NativeText text, int groupId)
    {
        // A known id changes nothing, so a text stays in its first group even if another groupId
        // is given.
        if (!Initialized || !texts.TryAdd(text.Id, text)) return;

        if (!group.TryGetValue(groupId, out var ids)) group[groupId] = ids = [];
        ids.Add(text.Id);
    }

    public static void RemoveText(NativeText text)
    {
        if (Initialized && texts.Remove(text.Id)) removeRequests.Enqueue(new(text.Id, 0));
    }

    public static void AddLayout(NativeTextRect rect)
    {
        if (Initialized) LayoutsOf(rect).TryAdd(rect.Id, rect);
    }

    public static void RemoveLayout(NativeTextRect rect)
    {
        // Looks in the dictionary of the rectangle's present Type, so Type mustn't change while it
        // is registered. One that was never registered sends no removal.
        if (LayoutsOf(rect).Remove(rect.Id)) removeRequests.Enqueue(new(rect.Id, (int)rect.Type));
    }

    public static void SetActiveGroup(int groupId, bool active)
    {
        foreach (var text in TextsOf(groupId)) text.DisplayEnable = active;
    }

    public static void DestroyGroup(int groupId)
    {
        // Only unregisters the texts; the renderer hears of it at the next Update.
        foreach (var text in TextsOf(groupId)) RemoveText(text);
        group.Remove(groupId);
    }

    public static float GetNativeFontSize(NativeText text) => text.nativeFontSize;

    public static float GetDisplayWidth(NativeText text) => GetDisplayWidth(text, text.Text);

    /// <summary>In the units of the text's box; below 0 when it can't be measured.</summary>
    public static float GetDisplayWidth(NativeText text, string value) => NativeTextPlatform.GetDisplayWidth(text.GetTextJson(value));

    public static float GetDisplayHeight(NativeText text) => GetDisplayHeight(text, text.Text);

    public static float GetDisplayHeight(NativeText text, string value)
    {
        // The text wraps at the box's present width, so the box must have its size by now: a width
        // of 0 gives -1.
        var size = text.Box.Rect.Size;
        return NativeTextPlatform.GetDisplayHeight(text.GetTextJson(value), size.X, size.Y);
    }

    /// <summary>Where a box stands on the screen, counted from the top left.</summary>
    public static Rect GetNativeRect(Box target, Camera? camera)
    {
        // Corner 1 serves as the top left and corner 3 as the bottom right, with screen heights
        // counted from below. On a screen 1000 high, (100, 900) and (300, 850) give x 100, y 100,
        // width 200 and height 50.
        Vector2 a = Screen.PointOf(camera, target.Corner(1)), b = Screen.PointOf(camera, target.Corner(3));
        return new(a.X, Screen.Height - a.Y, b.X - a.X, a.Y - b.Y);
    }

    static void AddLayouts(Dictionary<int, NativeTextRect> layouts)
    {
        foreach (var rect in layouts.Values)
            if (rect.IsDirty()) layoutParams.Add(rect.GetLayoutJson());
    }

    static Dictionary<int, NativeTextRect> LayoutsOf(NativeTextRect rect) => rect.Type == RectType.Mask ? maskLayouts : clipLayouts;

    /// <summary>
    /// Gives an empty array for an unknown group. OfType drops the nulls that ids of removed texts
    /// lead to.
    /// </summary>
    static NativeText[] TextsOf(int groupId) =>
        group.TryGetValue(groupId, out var ids) ? [.. ids.Select(id => texts.GetValueOrDefault(id)).OfType<NativeText>()] : [];

    /// <summary>
    /// The type is 0 for a text, otherwise the number of the RectType. NativeTextPlatform.Update
    /// acts on 0 alone.
    /// </summary>
    public readonly record struct RemoveRequest(int id, int type);
}
