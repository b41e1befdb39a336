/*
 * Chooses from the arguments what to measure and returns an exit code. "serve" and the single
 * measurements return at once with their own result. Other arguments go on to the comparisons,
 * which print a row each and return how many exceeded Result.Most, so 0 means that none of those
 * run was too slow.
 */
using System.Reflection;
using Bench;
using Engine;
using Varnel.Ostrel.Server;

if (args is ["serve", var folder])
{
    await ServerCalls.ServeAsync(folder);
    return 0;
}

Assembly.Load("Client");
// Has no default case: arguments that match none of these are taken as names of comparisons below.
switch (args)
{
    case ["inventory"]: return InventoryOpening.Run();
    case ["album", var count]: return AlbumScrolling.Run(int.Parse(count));
    case ["photos"]: return PhotoShooting.Run();
    case ["agenda"]: return FortyDays.Run();
    case ["seeding", var population]: return FirstSignIn.Run(Enum.Parse<Population>(population, ignoreCase: true));
}

// Each line sets the engine beside plain code that does the same with the painting library alone, in turns, so that a
// busy machine slows both.
(string Name, Func<Result> Run)[] all =
[
    ("calls", () => OnBarePhone(ServerCalls.Run)),
    ("sprites", () => OnBarePhone(Sprites.Run)),
    ("texts", () => OnBarePhone(Texts.Run)),
    ("home", () => HomeFrame.InRoom(HomeFrame.Run)),
    ("list", () => HomeFrame.InRoom(LongList.Run)),
];

Console.WriteLine($"{"",-34}{"engine",10}{"plain",10}{"ratio",8}{"bytes",8}");
// Stops at --pictures, so that the folder after it isn't read as a name: "home --pictures out"
// leaves just "home".
var wanted = args.TakeWhile(word => word != "--pictures").ToArray();
var slow = 0;
foreach (var (name, run) in all)
{
    // Without names each comparison runs; a name that isn't in the list selects nothing.
    if (wanted.Length > 0 && !wanted.Contains(name)) continue;

    var result = run();
    Console.WriteLine(
        FormattableString.Invariant(
            $"{result.What,-34}{result.Engine,7:0.00} ms{result.Plain,7:0.00} ms{result.Ratio,8:0.00}{result.Bytes,8}"));
    if (result.Ratio > Result.Most) slow++;
}
return slow;

// Starts a phone for this one comparison and disposes it afterwards, even if the measuring throws.
static Result OnBarePhone(Func<Headless, Result> measure)
{
    using var phone = Headless.Start();
    return measure(phone);
}
