namespace Desktop;

using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Server.World;

/// <summary>Words that watch the server, make trouble and look for it.</summary>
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

    [Word("wander")]
    static void Wander(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var first, var second] || !double.TryParse(first, out var seconds) || !int.TryParse(second, out var seed))
            throw new InvalidOperationException("It takes seconds and a seed: wander 300 1");

        var scenes = drive.Provider.SceneHandler;
        var wasIn = false;
        var wanderer = new Wanderer(drive.Phone, seed, Check)
        {
            Avoided = ["withdraw", "退会", "cache", "キャッシュ", "データを引き継ぐ", "タイトル"],
            Declined = ["終了しますか", "タイトルに戻りますか"],
            Declining = "noButton",
        };
        try
        {
            Check();
            wanderer.Run(seconds);
            Console.WriteLine($"widgets_tried: {wanderer.Tried}");
        }
        catch (InvalidOperationException)
        {
            Console.WriteLine($"# The last steps:\n{string.Join('\n', wanderer.LastLines)}");
            throw;
        }

        void Check()
        {
            drive.CheckErrors();
            if (scenes.CurrentScene != SceneType.Title) wasIn = true;
            else if (wasIn) throw new InvalidOperationException("The game went back to the title");
        }
    }
}
