/*
 * Lets a script stop and start the server, plan mishaps and delays for its calls, change its
 * rules, and wait for a call or expect an error. Fail and Lose differ only in the Mishap they give
 * to Plan. Names of calls go through Check first, against a list read once by reflection from the
 * protocol's assembly.
 */
namespace Desktop;

using System.Reflection;
using Grpc.Core;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Server.World;

/// <summary>Words that watch the server and make trouble.</summary>
static class Troubles
{
    /// <summary>What <c>fail</c> and <c>lose</c> can strike: "Service/Method", and the two of the stand-in store.</summary>
    static readonly Lazy<string[]> calls = new(() =>
    [
        "orders", "confirm",
        .. typeof(Empty).Assembly.GetTypes().Where(type => type.IsDefined(typeof(BindServiceMethodAttribute)))
            .SelectMany(type => type.GetMethods(BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Public))
            .Select(method => $"{method.DeclaringType!.DeclaringType!.Name}/{method.Name}"),
    ]);

    /// <summary>
    /// Empty text is refused, since it is a part of every error.
    /// </summary>
    [Word("expect")]
    static void Expect(Drive drive, string text) =>
        drive.Expect(text != "" ? text : throw new InvalidOperationException("It takes a part of the error's text"));

    [Word("heard")]
    static void Heard(Drive drive, string rest)
    {
        var heard = false;
        // Wait may ask many times, so the flag keeps a yes, and TakeCall isn't asked again after
        // it.
        drive.Driver.Wait(rest, call => heard = heard || drive.TakeCall(call), "didn't reach the server");
    }

    [Word("offline")]
    static void Offline(Drive drive, string rest) => Drive.Await(drive.Game.StopServerAsync);

    [Word("online")]
    static void Online(Drive drive, string rest) => Drive.Await(drive.Game.StartServerAsync);

    [Word("fail")]
    static void Fail(Drive drive, string call) => Plan(drive, call, Mishap.Refused);

    [Word("lose")]
    static void Lose(Drive drive, string call) => Plan(drive, call, Mishap.ReplyLost);

    [Word("slow")]
    static void Slow(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var call, var number] || !double.TryParse(number, out var seconds))
            throw new InvalidOperationException("It takes a call, or 'any', and seconds: slow SendLike 5");

        // These two names stand for no single server call, so Check would refuse them.
        if (call is not (Mishaps.Any or Drive.Downloads)) Check(call);
        drive.Delays[call] = seconds;
    }

    [Word("rule")]
    static void Rule(Drive drive, string rest)
    {
        // Split at the first space only, so the value may hold spaces itself.
        if (rest.Split(' ', 2) is not [var place, var value])
            throw new InvalidOperationException("It takes a rule and its value: rule client.maintenance true");

        drive.World.ChangeRule(place, value);
    }

    static void Plan(Drive drive, string call, Mishap mishap)
    {
        // Checked first, so that a misspelt name fails here instead of planning a mishap that no
        // call meets.
        Check(call);
        drive.Mishaps.Plan(call, mishap);
    }

    static void Check(string call)
    {
        // A bare method name will do: "SendLike" fits an entry that ends in "/SendLike". The slash
        // keeps it from fitting a longer name with the same ending.
        if (!Array.Exists(calls.Value, known => known == call || known.EndsWith($"/{call}", StringComparison.Ordinal)))
            throw new InvalidOperationException($"The server has no call '{call}'; src/Protocol lists them");
    }
}
