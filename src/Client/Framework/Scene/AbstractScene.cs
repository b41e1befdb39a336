namespace Corvel.Scene;

using System.Diagnostics;

/// <summary>Stands on the root of a scene. The switcher calls its hooks in the order in which they stand here.</summary>
public abstract class AbstractScene<T> : Component
{
    public string SceneName { get; internal set; } = "";
    internal bool IsLoaded { get; set; }

    /// <param name="sw">Runs since the switch began.</param>
    protected abstract void SetParameter(Stopwatch sw, T param);
    protected virtual async Task Load((string Key, object Value)[] args) => await Wait.Frames(1, Gone);

    /// <summary>The scene can be seen.</summary>
    protected virtual void Open() { }
    protected virtual async Task Unload() => await Wait.Frames(1, Gone);

    protected virtual void OnBack() { }
    protected virtual void ApplicationPause(bool pause) { }
    protected virtual void ApplicationFocus(AppFocusType type) { }
    protected virtual void SchemeAction(string scheme) { }

    internal void SetParameterInternal(Stopwatch sw, T param) => SetParameter(sw, param);
    internal Task LoadInternal((string Key, object Value)[] args) => Load(args);
    internal void OpenInternal() => Open();
    internal Task UnloadInternal() => Unload();
    internal void OnBackInternal() => OnBack();
    internal void ApplicationPauseInternal(bool pause) => ApplicationPause(pause);
    internal void ApplicationFocusInternal(AppFocusType type) => ApplicationFocus(type);
    internal void SchemeActionInternal(string scheme) => SchemeAction(scheme);
}
