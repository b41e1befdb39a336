/*
 * Chooses between measuring sounds and building content by the shape of the arguments; the exit
 * code is 0 for success, 1 for a failed build and 2 for wrong usage.
 */
using ContentBuilder.Bundles;
using ContentBuilder.Sounds;

// Must be tested first, since "measure SOUNDS" also has the two arguments of a build.
if (args is ["measure", var sounds, .. var words])
{
    SoundReport.Write(sounds, words, Console.Out);
    return 0;
}
if (args is not [var content, var build])
{
    Console.Error.WriteLine("usage: ContentBuilder CONTENT BUILD");
    Console.Error.WriteLine("       ContentBuilder measure SOUNDS [part of a key]...");
    return 2;
}
return new ContentBuild(content, build).Run(Console.Out, Console.Error) ? 0 : 1;
