using ContentBuilder.Bundles;
using ContentBuilder.Sounds;

if (args is ["measure", var sounds, .. var words])
{
    SoundReport.Write(sounds, words, Console.Out);
    return 0;
}
if (args is not [var content, var build, .. var rest] || rest is not ([] or ["--fonts", _]))
{
    Console.Error.WriteLine("usage: ContentBuilder CONTENT BUILD [--fonts FOLDER]");
    Console.Error.WriteLine("       ContentBuilder measure SOUNDS [part of a key]...");
    return 2;
}
return new ContentBuild(content, build, rest is [_, var fonts] ? fonts : null).Run(Console.Out, Console.Error) ? 0 : 1;
