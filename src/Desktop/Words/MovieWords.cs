/*
 * Opens a movie layer in front, unmutes the named tracks of its first timeline and plays it with
 * the player's coordinates.
 */
namespace Desktop;

using Varnel.Ostrel;
using Varnel.Ostrel.Avatar;

/// <summary>Starts a movie with the player's own avatars: "movie SCREEN [TRACK...]". The tracks named are unmuted.</summary>
static class MovieWords
{
    [Word("movie")]
    static void Movie(Drive drive, string rest) => drive.Finish(PlayAsync(drive.Provider, rest.Split(' ')));

    static async Task PlayAsync(IApplicationProvider game, string[] words)
    {
        var movie = await game.LayerHandler.AddLayerAsync<PelorinMovieLayer>(LayerType.Front, Enum.Parse<SubLayerType>(words[0]));
        var timeline = movie.Node.Below<Engine.Timeline>()[0];
        // An unknown name throws before anything plays, though the layer is open by then.
        foreach (var name in words[1..])
            (timeline.Find(name) ?? throw new InvalidOperationException($"There is no track '{name}'")).Muted = false;

        // The handler is in place before Play, and only the signal "end" closes the layer.
        movie.SetSignalReceiveSignal(text =>
        {
            if (text == "end") movie.Close();
        });
        await movie.SetupMyAvorin(game.UserModel.Fashion.Coordinates);
        movie.Play();
    }
}
