/*
 * Loads a texture through one shared loader and wakes its node when there is something to show.
 * SetTextureAsync first ends the load and the retry timer of the request before, then subscribes;
 * a texture goes to Show, while null starts the timer or falls back to the error texture. onFinish
 * follows textures only, not failures.
 */
namespace Varnel.Ostrel;

/// <summary>Shows a picture by its address. Its node sleeps while there is nothing to show.</summary>
public sealed class Q7RawImage : Picture
{
    static Func<string, Observable<Texture?>>? loader;

    SerialDisposable? loading, retry;
    /// <summary>
    /// Address of the last texture that arrived, not of the one being loaded; empty after an empty
    /// path.
    /// </summary>
    string currentUrl = "";

    /// <summary>Shown instead of a picture that is missing.</summary>
    [FromTemplate] Texture? errorTexture;

    public static void SetLoadTextureMethod(Func<string, Observable<Texture?>>? method) => loader = method ?? loader;

    public void SetErrorTexture(Texture? texture) => errorTexture = texture;

    public void SetTextureAsync(string path, bool setNativeSize, Action? onFinish = null) =>
        SetTextureAsync(path, retryIntervalSeconds: 0, setNativeSize, onFinish);

    /// <summary>With an interval a failed load is tried again after so many seconds.</summary>
    public void SetTextureAsync(string path, int retryIntervalSeconds, bool setNativeSize, Action? onFinish = null)
    {
        LoadDispose();
        if (string.IsNullOrEmpty(path))
        {
            currentUrl = "";
            Source = errorTexture;
            Node.Active |= Source is not null;
            if (setNativeSize) NativeSize();
            return;
        }

        // Another address's picture mustn't stand in for the new one, but a reload of the same
        // address keeps it in view.
        if (currentUrl != "" && currentUrl != path) Source = errorTexture;
        if (Source.Live() is null) Node.Active = false;
        loading ??= new SerialDisposable().AddTo(this);
        loading.Disposable = loader?.Invoke(path).Subscribe(texture =>
        {
            if (texture is not null) Show(texture);
            else if (retryIntervalSeconds > 0) RetryAfter(retryIntervalSeconds);
            else
            {
                Source = Source.Live() ?? errorTexture;
                Node.Active = Source is not null;
            }
        });

        void Show(Texture texture)
        {
            Source = texture;
            Node.Active = true;
            if (setNativeSize) NativeSize();
            currentUrl = path;
            // Runs twice if the loader gives a stored picture and then a newer one.
            onFinish?.Invoke();
        }

        void RetryAfter(int seconds)
        {
            retry ??= new SerialDisposable().AddTo(this);
            retry.Disposable = TimeUtility.GetSecondsUpdateObservable().Subscribe(_ =>
            {
                // With 3, the ticks compare 3, 2, 1 and 0, so the fourth loads again. That call
                // disposes this timer, and passing the interval on lets a further failure start
                // another.
                if (seconds-- == 0) SetTextureAsync(path, retryIntervalSeconds, setNativeSize, onFinish);
            });
        }
    }

    public void LoadDispose()
    {
        loading?.Disposable = null;
        retry?.Disposable = null;
    }
}
