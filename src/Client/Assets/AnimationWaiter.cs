namespace Varnel.Ostrel;

using Corvel.Asset;

/// <summary>Loads clips by their path, "bundle_rest", together with the objects that they will put into the avatar's hands.</summary>
public sealed class AnimationWaiter(string key, int compressCount, AssetWaiter<Node> objectWaiter)
    : AssetCacheWaiter<Clip>(key, compressCount)
{
    const string AvorinKey = "avorin/";
    const string ObjectFunctionName = "AddObject";

    public override Observable<Clip?> LoadAsync(string id, string variant) =>
        id.Split('_') is [var bundle, _, ..] ? LoadAsync(bundle, id, variant) : Observable.Return<Clip?>(null);

    public override Observable<Clip?> LoadAsync(string assetBundleName, string id, string variant)
    {
        if (id == "") return Observable.Return<Clip?>(null);
        if (TryGetCache(id, out var known)) return Observable.Return<Clip?>(known);

        return base.LoadAsync(assetBundleName, id, variant).SelectMany(clip =>
        {
            var objects = GetObjectObservable(clip).ToArray();
            return objects.Length == 0 ? Observable.Return(clip) : Observable.Merge(objects).TakeLast(1).Select(_ => clip);
        });
    }

    /// <summary>Ends when each clip has arrived or failed.</summary>
    public Task PreloadAsync(IEnumerable<string> paths) =>
        Task.WhenAll(paths.Distinct().Select(path => LoadAsync(path, "").LastOrDefaultAsync()));

    /// <summary>One load for each object that the clip's events name, as "index@bone@avorin/folder/name".</summary>
    public IEnumerable<Observable<Node?>> GetObjectObservable(Clip? clip)
    {
        foreach (var call in clip?.Events ?? [])
            if (call.Name == ObjectFunctionName && call.Text.Split('@') is [_, _, var path]) yield return LoadObject(path);
    }

    /// <summary>The object at a path such as "avorin/folder/name"; the folder is its bundle.</summary>
    public Observable<Node?> LoadObject(string path)
    {
        if (path.StartsWith(AvorinKey, StringComparison.Ordinal)) path = path.Replace(AvorinKey, "");
        var folder = path.LastIndexOf('/');
        return objectWaiter.LoadAsync(path[..Math.Max(folder, 0)], path[(folder + 1)..], "");
    }
}
