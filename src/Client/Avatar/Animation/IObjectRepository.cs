namespace Varnel.Ostrel.Avatar;

/// <summary>Object templates and sounds that a scene brings for its avatars' events, in place of those in the bundles.</summary>
public interface IObjectRepository
{
    T? Find<T>(string key) where T : Thing;
}
