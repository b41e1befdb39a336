using Desktop;
using Engine;

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;

if (Option("--drive") is { } script) return Drive.Run(File.ReadAllLines(script), Option("--data"), Option("--shots"));

var data = Option("--data") ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "nestaval");
Files.Use(data);
var game = new Game(data);
var started = Task.Run(game.StartServerAsync);
try
{
    return Device.Run(() => game.OpenAsync(started), "クエンロウビヴァル");
}
finally
{
    await game.DisposeAsync();
}
