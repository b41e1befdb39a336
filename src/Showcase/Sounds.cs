/*
 * Gives buttons and toggles one shared Play method, which looks up an audio source by its sound's
 * name.
 */
using Engine;
using Varnel.Ostrel;

namespace Showcase;

/// <summary>The buttons' sounds.</summary>
sealed class Sounds : Component
{
    readonly Dictionary<string, AudioSource> sources = [];

    protected override void OnCreate()
    {
        Q7Button.SetPlaySeMethod(Play);
        Q7Toggle.SetPlaySeMethod(Play);
        LoadAsync().Forget(Gone);
    }

    async Task LoadAsync()
    {
        // Types may share a name, so Distinct keeps it to one source for each.
        foreach (var key in Enum.GetValues<UISeType>().Where(type => type != UISeType.None).Select(type => type.ToName()).Distinct())
        {
            var source = new Node(key, Node).Add<AudioSource>();
            source.Clip = await Bundle.Builtin.LoadAsync<AudioClip>($"Sounds/{key}");
            sources[key] = source;
        }
    }

    void Play(string key)
    {
        // A sound not loaded yet is silently skipped.
        if (sources.TryGetValue(key, out var source)) source.Play();
    }
}
