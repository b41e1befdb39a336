namespace Corvel.UI;

/// <summary>Texts by the screen that they belong to.</summary>
public static class NativeTextService
{
    public static bool Initialized { get; private set; }

    public static void Init(Vector2 canvasSize, NativeTextInlineIconSettings? settings)
    {
        if (Initialized) return;

        NativeTextInlineIconCalculator.Init(settings);
        Initialized = true;
    }

    /// <summary>Sends what has changed. Called every second frame.</summary>
    public static void Update() { }

    public static void Clear() { }

    public static void SetActiveGroup(int groupId, bool active) { }

    public static void DestroyGroup(int groupId) { }
}
