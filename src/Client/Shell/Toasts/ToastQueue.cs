namespace Varnel.Ostrel;

/// <summary>Shows toasts one after another.</summary>
/// <param name="hasHeader">Whether a header is out, which toasts then clear.</param>
public sealed class ToastQueue(LayerHandler layers, Func<bool> hasHeader)
{
    readonly List<ToastData> waiting = [];
    ToastLayer? current;
    bool opening, loading;

    /// <summary>
    /// Each takes the place of waiting toasts of the same tag, and all are queued before the first is shown.
    /// A message of the shown toast's tag takes its place at once, but a quest's progress stays until it has been read.
    /// During a scene load there are none.
    /// </summary>
    public void Add(params IEnumerable<ToastData> toasts)
    {
        if (loading) return;

        foreach (var toast in toasts)
        {
            if (toast.Tag != ToastTag.None) waiting.RemoveAll(other => other.Tag == toast.Tag);
            waiting.Add(toast);
        }
        if (opening) return;

        if (current.Live() is not { } shown) ShowNextAsync().Forget();
        else if (shown.IsReplaceable && waiting is [var only] && only.Tag == shown.Tag) shown.Close(force: true);
    }

    /// <summary>A scene begins or ends to load.</summary>
    public void LoadingScene(bool loading)
    {
        this.loading = loading;
        waiting.Clear();
        var shown = current.Live();
        current = null;
        shown?.Close(force: true);
    }

    async Task ShowNextAsync()
    {
        ToastLayer? toast = null;
        opening = true;
        try
        {
            toast = await OpenNextAsync();
        }
        finally
        {
            opening = false;
        }
        if (toast == null) return;

        current = toast;
        toast.OnCloseAction(() =>
        {
            if (current != toast) return;

            current = null;
            ShowNextAsync().Forget();
        });
    }

    async Task<ToastLayer?> OpenNextAsync()
    {
        if (waiting is not [var first, ..]) return null;

        waiting.RemoveAt(0);
        var toast = await first.OpenAsync(layers);
        toast.ExpandForHeaderSize(hasHeader());
        if (!loading) return toast;

        toast.Close(force: true);
        return null;
    }
}
