namespace Varnel.Ostrel;

/// <summary>How far a run is that downloads bundles and loads assets; each counts the same.</summary>
public sealed class LoadProgress(int downloadCount, int assetCount) : IDisposable
{
    float downloadProgress, assetLoadProgress;
    IDisposable? disposables;

    /// <summary>Hears each new value, from 0 to 1.</summary>
    public event Action<float>? Progress;

    /// <summary>Hears false when all is there.</summary>
    public event Action<bool>? Running;

    public float ProgressValue { get; private set; }

    public void SetObservable(Observable<float> download, Observable<float> assetLoad)
    {
        Dispose();
        disposables = Disposable.Combine(
            download.Subscribe(count => Update(count, assetLoadProgress)),
            assetLoad.Subscribe(count => Update(downloadProgress, count)));
    }

    public void Dispose() => disposables?.Dispose();

    void Update(float downloaded, float loaded)
    {
        downloadProgress = downloaded;
        assetLoadProgress = loaded;
        var all = downloadCount + assetCount;
        ProgressValue = all == 0 ? 1 : Math.Clamp((downloaded + loaded) / all, 0, 1);
        Progress?.Invoke(ProgressValue);
        if (ProgressValue == 1) Running?.Invoke(false);
    }
}
