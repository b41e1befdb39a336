namespace Desktop;

using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Inventory;
using Varnel.Ostrel.Tutorial;

/// <summary>Words that follow the tutorial's guidance.</summary>
static class Narration
{
    const double TapPause = 0.35, LongestWay = 400;

    /// <summary>Longer than the pauses of the guidance: after so many seconds a patient player leaves a screen that leads nowhere.</summary>
    const double Lost = 5;

    /// <summary>How far below the arrow's tip a finger lands, on a screen and in the room.</summary>
    const float Aim = 40, RoomAim = 100;

    /// <summary>What a patient player presses when nobody speaks and no arrow points: the first that a finger reaches.</summary>
    static readonly string[] Buttons =
    [
        "はい", "startButton", "signupButton", "同意する", "けってい", "これにする", "これでOK", "coordTemplate", "clothesTemplate",
        "personalityTemplate", "treeTemplate", "決定", "これに決める", "きままに", "スキップ", "money7", "lotteryButton",
        "いちごのお茶会", "applyButton",
    ];

    /// <summary>Narration and presentations go on by a tap anywhere; this is where most players tap.</summary>
    static Vector2 Anywhere(Drive drive) => drive.Phone.Find("speechBox")?.Center ?? new(375, 1040);

    /// <summary>"read TEXT": waits for narration and turns its pages, one of which must contain the text.</summary>
    [Word("read")]
    static void Read(Drive drive, string text)
    {
        TutorialMessagePopup? Popup() =>
            drive.Provider.LayerHandler.Find<TutorialMessagePopup>() is { IsClosing: false } open ? open : null;

        drive.Driver.Wait("Narration 30", _ => Popup() != null, "didn't come");
        var popup = Popup()!;
        var isSeen = false;
        for (var taps = 0; popup.Live() is { IsClosing: false }; taps++)
        {
            if (taps > 40) throw new InvalidOperationException("The narration takes no taps");

            drive.Phone.Run(TapPause);
            isSeen |= drive.Phone.Find($"~{text}") != null;
            drive.Phone.Tap(Anywhere(drive));
        }
        drive.Phone.Run(TapPause);
        if (!isSeen) throw new InvalidOperationException($"The narration didn't say '{text}'");
    }

    /// <summary>Taps what the tutorial's arrow points at.</summary>
    [Word("follow")]
    static void Follow(Drive drive, string rest)
    {
        drive.Driver.Wait($"{nameof(TutorialArrowLayer)} 30", what => drive.Phone.Find(what) != null, "didn't come");
        drive.Phone.Run(TapPause);
        drive.Phone.Tap(ArrowTarget(drive) ?? throw new InvalidOperationException("The arrow has gone again"));
    }

    /// <summary>"onward STEP": plays the first tutorial as a patient player would, until the game knows that this step is done.</summary>
    [Word("onward")]
    static void Onward(Drive drive, string rest)
    {
        var goal = Enum.Parse<TutorialStep>(rest);
        var end = Time.Real + LongestWay;
        var lastTouch = Time.Real;
        TutorialStep Done() => drive.Provider.UserModel.Tutorial.Step;

        while (Done() < goal)
        {
            if (Time.Real > end) throw new InvalidOperationException($"The tutorial is stuck after {Done()}");

            if (NextTouch(drive) is { } point)
            {
                drive.Phone.Tap(point);
                lastTouch = Time.Real;
            }
            else if (Reachable("nameInputField") != null) drive.Phone.Type("ぽぽ");
            else if (Time.Real - lastTouch > Lost && (Reachable("close") ?? Reachable("closeButton")) is { } wayOut) drive.Phone.Tap(wayOut);
            drive.Phone.Until(() => Done() >= goal, TapPause);
        }
    }

    /// <summary>Where the guidance wants a tap: anywhere for the narration's next page or after a level-up, or below the arrow.</summary>
    public static Vector2? GuidedTouch(Drive drive)
    {
        var layers = drive.Provider.LayerHandler;
        var isAnywhere = layers.Find<TutorialMessagePopup>() != null || layers.Find<TipsLayer>() != null || layers.Find<LevelUpLayer>() != null;
        return isAnywhere ? Anywhere(drive) : ArrowTarget(drive);
    }

    /// <summary>Where a finger reaches it, unless it is a button that takes no taps.</summary>
    public static Vector2? Reachable(string what) => Sight.Of(what)
        .Where(seen => (seen.Node.Get<Button>() ?? seen.Node.Parent?.Get<Button>()) is not { Interactable: false })
        .Select(seen => seen.TouchPoint()).FirstOrDefault(point => point != null);

    /// <summary>A question comes before the arrow that still shows behind it. Whoever has saved leaves the editor.</summary>
    static Vector2? NextTouch(Drive drive) =>
        Reachable("とじる") ?? Reachable("保存する") ?? GuidedTouch(drive)
            ?? (drive.Phone.Find("お着替えが完了しました") != null ? Reachable("closeButton") : null)
            ?? Buttons.Select(Reachable).FirstOrDefault(point => point != null);

    static Vector2? ArrowTarget(Drive drive)
    {
        if (Sight.Of(nameof(TutorialArrowLayer)).FirstOrDefault().Node is not { } node) return null;

        var arrow = drive.Phone.Find(nameof(TutorialArrowLayer))!.Value;
        var aim = drive.Provider.LayerHandler.Find<TutorialArrowLayer>(LayerType.Back) != null ? RoomAim : Aim;
        var way = Vector3.Normalize(node.ToWorld(-Vector3.UnitY) - node.WorldPosition);
        return arrow.Center + new Vector2(way.X, way.Y) * (Math.Max(arrow.Width, arrow.Height) / 2 + aim);
    }
}
