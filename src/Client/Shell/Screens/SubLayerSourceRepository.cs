/*
 * Looks up a screen's template by its key. GetAsync takes the first repository that has the key
 * registered, returns the template cached there, or loads it from the built-in bundle and caches
 * it. A key must be registered through one of the Add methods before it is asked for; otherwise an
 * error is logged and the result is null.
 */
namespace Varnel.Ostrel;

/// <summary>Finds the templates of the screens, and keeps those used last.</summary>
public sealed class SubLayerSourceRepository
{
    const string DebugPath = "UI/Debug";

    readonly List<Repository<SubLayerType, AbstractSubLayer>> repositories = [];

    /// <summary>
    /// Debug types are filtered out here, so they stay unregistered until AddDebugRepository runs.
    /// </summary>
    public void AddRepository(IEnumerable<SubLayerType> types, int cacheLimit) =>
        repositories.Add(new(types.Where(type => !IsDebug(type)), cacheLimit));

    public void AddDebugRepository()
    {
        var types = EnumExtension.ToEnumerable<SubLayerType>(IsDebug).ToArray();
        // The limit equals the number of types, so no debug template is pushed out.
        repositories.Add(new(types, types.Length));
    }

    public Repository<SubLayerType, AbstractSubLayer>? GetRepository(SubLayerType type)
    {
        var repository = repositories.Find(repository => repository.ContainsKey(type));
        if (repository == null) Log.Error($"{type} : unregistered key.");
        return repository;
    }

    public async Task<T?> GetAsync<T>(SubLayerType type) where T : AbstractSubLayer
    {
        if (GetRepository(type) is not { } repository) return null;
        if (repository.TryGet(type, out var known)) return (T?)known;

        var template = await LoadAsync<AbstractSubLayer>(type);
        // A failed load isn't cached, so the next request tries again.
        if (template != null) repository.Add(type, template);
        return (T?)template;
    }

    public async Task<T?> LoadAsync<T>(SubLayerType type) where T : AbstractSubLayer
    {
        var template = await Bundle.Builtin.LoadAsync<Node>(type.ToResourcePath());
        if (template == null) Log.Error($"{type} : not found resource.");
        return template?.Get<T>();
    }

    static bool IsDebug(SubLayerType type) => type.ToResourcePath().StartsWith(DebugPath, StringComparison.OrdinalIgnoreCase);
}
