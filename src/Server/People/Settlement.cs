namespace Varnel.Ostrel.Server.People;

using Varnel.Ostrel.Server.World;

/// <summary>The traits that the world's neighbours have been given, by their class names.</summary>
sealed class Settlement : Document
{
    public List<string> Traits { get; set; } = [];
}
