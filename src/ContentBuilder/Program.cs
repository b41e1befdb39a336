using ContentBuilder.Bundles;

if (args is not [var content, var build, .. var rest] || rest is not ([] or ["--fonts", _]))
{
    Console.Error.WriteLine("usage: ContentBuilder CONTENT BUILD [--fonts FOLDER]");
    return 2;
}
return new ContentBuild(content, build, rest is [_, var fonts] ? fonts : null).Run(Console.Out, Console.Error) ? 0 : 1;
