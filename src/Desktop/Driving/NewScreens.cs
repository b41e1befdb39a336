namespace Desktop;

using Engine;
using R3;
using Varnel.Ostrel;

/// <summary>Names each scene and screen once, when it has come to rest.</summary>
sealed class NewScreens
{
    public const double Rest = 0.8;

    readonly HashSet<string> named = [];
    Dictionary<string, double> since = [];

    /// <summary>Appends the names to a file for as long as the game runs.</summary>
    public static void TraceTo(string path)
    {
        var screens = new NewScreens();
        Observable.EveryUpdate().Subscribe(_ =>
        {
            foreach (var name in screens.Take(Rest)) File.AppendAllLines(path, [name]);
        });
    }

    /// <summary>Those that have stood for so many seconds. Must be asked every frame.</summary>
    public List<string> Take(double rest)
    {
        since = Standing().Distinct().ToDictionary(name => name, name => since.GetValueOrDefault(name, Time.Real));
        return [.. since.Keys.Where(name => Time.Real - since[name] >= rest && named.Add(name))];
    }

    static IEnumerable<string> Standing()
    {
        if (ApplicationManager.Provider is not { LayerHandler: var layers } provider) yield break;

        var covered = layers.ExistsCurtain() || layers.AlreadyLoading();
        if (!covered) yield return provider.SceneHandler.CurrentScene.ToString();
        foreach (var added in covered ? [] : ((ApplicationOperator)provider).SceneSwitcher.AdditiveScenes)
            if (SceneTypeExtention.TryGetKey(added.SceneName, out var scene)) yield return scene.ToString();
        foreach (var layer in Enum.GetValues<LayerType>().Where(layer => !covered || layer >= LayerType.Curtain))
            foreach (var child in layers.GetLayerCanvasTransform(layer).Live()?.Children ?? [])
                if (child.Running && child.Get<AbstractSubLayer>() is { IsClosing: false } screen) yield return screen.Key.ToString();
    }
}
