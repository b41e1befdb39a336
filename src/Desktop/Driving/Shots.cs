namespace Desktop;

using Engine;
using Varnel.Ostrel;

/// <summary>Saves each scene and screen once, when it has come to rest.</summary>
sealed class Shots(string folder)
{
    const double Rest = 0.8, RestBeforeTouch = 0.25;

    readonly HashSet<string> saved = [];
    Dictionary<string, double> since = [];

    public void Follow(Headless phone, Driver driver)
    {
        phone.Stepped += () => Save(phone, Rest);
        driver.Touching += () => Save(phone, RestBeforeTouch);
    }

    void Save(Headless phone, double rest)
    {
        since = Resting().Distinct().ToDictionary(name => name, name => since.GetValueOrDefault(name, Time.Real));
        foreach (var (name, time) in since)
            if (Time.Real - time >= rest && saved.Add(name)) phone.Shot(Path.Combine(folder, $"{name}.png"));
    }

    static IEnumerable<string> Resting()
    {
        if (ApplicationManager.Provider is not { LayerHandler: var layers } provider) yield break;

        var covered = layers.ExistsCurtain() || layers.AlreadyLoading();
        if (!covered) yield return provider.SceneHandler.CurrentScene.ToString();
        foreach (var layer in Enum.GetValues<LayerType>().Where(layer => !covered || layer >= LayerType.Curtain))
            foreach (var child in layers.GetLayerCanvasTransform(layer).Live()?.Children ?? [])
                if (child.Running && child.Get<AbstractSubLayer>() is { IsClosing: false } screen) yield return screen.Key.ToString();
    }
}
