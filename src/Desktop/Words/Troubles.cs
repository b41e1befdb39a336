namespace Desktop;

using Varnel.Ostrel.Server.World;

/// <summary>Words that watch the server and make trouble.</summary>
static class Troubles
{
    [Word("expect")]
    static void Expect(Drive drive, string text) =>
        drive.Expect(text != "" ? text : throw new InvalidOperationException("It takes a part of the error's text"));

    [Word("heard")]
    static void Heard(Drive drive, string rest)
    {
        var heard = false;
        drive.Driver.Wait(rest, call => heard = heard || drive.TakeCall(call), "didn't reach the server");
    }

    [Word("offline")]
    static void Offline(Drive drive, string rest) => Drive.Await(drive.Game.StopServerAsync);

    [Word("online")]
    static void Online(Drive drive, string rest) => Drive.Await(drive.Game.StartServerAsync);

    [Word("fail")]
    static void Fail(Drive drive, string call) => drive.Mishaps.Plan(call, Mishap.Refused);

    [Word("lose")]
    static void Lose(Drive drive, string call) => drive.Mishaps.Plan(call, Mishap.ReplyLost);

    [Word("rule")]
    static void Rule(Drive drive, string rest)
    {
        if (rest.Split(' ', 2) is not [var place, var value])
            throw new InvalidOperationException("It takes a rule and its value: rule client.maintenance true");

        drive.World.ChangeRule(place, value);
    }
}
