namespace Desktop;

using System.Numerics;
using Engine;
using Varnel.Ostrel;
using Varnel.Ostrel.Proto;
using Varnel.Ostrel.Room;

/// <summary>
/// Words for what a player does every day. They only tap, and take whatever chance brings: a new level, a ticket, a tip, a ripe tree.
/// </summary>
static class Routine
{
    const double TapPause = 0.4, LongestWay = 240;

    /// <summary>Longer than the pause before a reward's popup.</summary>
    const double Quiet = 1.4;

    const int MostTaps = 4, MostClaims = 40;

    /// <summary>What goes on where the back key doesn't: the first that a finger reaches.</summary>
    static readonly string[] Onward =
    [
        "内容を破棄", "スキップ", "screenButton", "とじる", "ためさない", "購入しない", "回復する", "no", "noButton", "キャンセル", "やめる",
        "見てみる", "sharingButton", "runButton", "売上を受け取る", "OK", "破棄する", "保存しない", "受け取らない",
    ];

    static readonly string[] QuestTabs = ["daily_tab", "special_tab", "mission_tab"];

    static readonly Dictionary<CareType, ItemType> CareSlots = new()
    {
        [CareType.CareToilet] = ItemType.Toilet,
        [CareType.CareBath] = ItemType.Bath,
        [CareType.CareSleep] = ItemType.Bed,
    };

    /// <summary>Reads, follows and closes whatever there is, and goes back until the own room is free.</summary>
    [Word("home")]
    static void Home(Drive drive, string rest)
    {
        Settle(drive);
        if (!drive.IsScene(nameof(SceneType.PotVisit))) return;

        drive.Driver.Tap("かえる");
        drive.Driver.Wait(nameof(SceneType.Pot), drive.IsScene, "didn't come");
        Settle(drive);
    }

    /// <summary>Meets the avatars' need. It fails if they have none.</summary>
    [Word("care")]
    static void Care(Drive drive, string rest)
    {
        var care = drive.Provider.UserModel.Care;
        var need = CareType.CareNone;
        if (!drive.Phone.Until(() => (need = care.CurrentStatus) != CareType.CareNone))
            throw new InvalidOperationException("The avatars need nothing");

        // An avatar's balloon may drift under the finger.
        for (var tries = 0; care.CurrentStatus == need; tries++)
        {
            if (tries == MostTaps) throw new InvalidOperationException("The need wasn't met");

            Touch(drive, Furniture().First(MeetsNeed));
            Settle(drive);
        }

        bool MeetsNeed(PotObject piece) => CareSlots.TryGetValue(need, out var slot) ? piece.ItemType == slot : piece.IsTimelineObject();
    }

    /// <summary>Does all that this room's tree offers and the energy allows: collects sparkles, waters and harvests.</summary>
    [Word("tend")]
    static void Tend(Drive drive, string rest)
    {
        for (var taps = 0; taps < MostTaps && drive.Provider.UserModel.Account.Energy.Value > 0; taps++)
        {
            var tree = Furniture().OfType<TreeObject>().Single();
            if (tree.GetTreeAction() == TreeAction.Peeping) Touch(drive, tree);
            if (tree.GetTreeAction() is not (TreeAction.Water or TreeAction.Harvest or TreeAction.OwnerBonus)) return;

            var scene = drive.Provider.SceneHandler.CurrentScene;
            Touch(drive, tree);
            Settle(drive);
            if (drive.Provider.SceneHandler.CurrentScene != scene) return;
        }
    }

    /// <summary>"round WAY N": sets out by this button of the visit menu, tends the trees of N rooms, and comes home.</summary>
    [Word("round")]
    static void Round(Drive drive, string rest)
    {
        if (rest.Split(' ') is not [var way, var number] || !int.TryParse(number, out var rooms))
            throw new InvalidOperationException("It takes a button of the visit menu and a number of rooms");

        for (var room = 0; room < rooms; room++)
        {
            // A guide may have led home meanwhile.
            var isOut = drive.IsScene(nameof(SceneType.PotVisit));
            if (!isOut) drive.Driver.Tap("visitTab");
            drive.Driver.Tap(isOut ? "centerButton" : way);
            drive.Driver.Wait("The way out", _ => drive.Provider.LayerHandler.ExistsCurtain(), "didn't come");
            Settle(drive);
            Tend(drive, "");
        }
        Home(drive, "");
    }

    /// <summary>Takes the rewards of all quests that are done, and returns to the room.</summary>
    [Word("claim")]
    static void Claim(Drive drive, string rest)
    {
        drive.Driver.Tap("クエスト");
        foreach (var tab in QuestTabs)
        {
            drive.Driver.Tap(tab);
            drive.Phone.Run(TapPause);
            for (var claims = 0; Narration.Reachable("受け取る") is { } button; claims++)
            {
                if (claims > MostClaims) throw new InvalidOperationException("The rewards never end");

                drive.Phone.Tap(button);
                CloseUntil(drive, () => Narration.Reachable(tab) != null, quiet: 2 * TapPause);
            }
        }
        Settle(drive);
    }

    static void Settle(Drive drive) => CloseUntil(drive, () => IsRoomFree(drive), Quiet);

    /// <summary>Deals with all that comes between, until the goal has held for so many seconds.</summary>
    static void CloseUntil(Drive drive, Func<bool> goal, double quiet)
    {
        var end = Time.Real + LongestWay;
        var turn = 0;
        for (var since = Time.Real; Time.Real - since < quiet; drive.Phone.Run(TapPause))
        {
            if (Time.Real > end) throw new InvalidOperationException("The player can't get on");

            var guided = Narration.GuidedTouch(drive);
            if (guided == null && goal()) continue;

            since = Time.Real + TapPause;
            // Every other time the back key gets its chance: some sheets have a "no" that only resets their choices.
            if ((guided ?? (turn++ % 2 == 0 ? FirstReachable(Onward) : null)) is { } touch) drive.Phone.Tap(touch);
            else if (HasScreen(drive) || !IsInRoom(drive)) drive.Phone.Press("Escape");
            else if (FirstReachable("closeButton", "bgButton", "hideButton") is { } close) drive.Phone.Tap(close);
        }
    }

    static Vector2? FirstReachable(params string[] buttons) => buttons.Select(Narration.Reachable).FirstOrDefault(point => point != null);

    static bool IsInRoom(Drive drive) => drive.Provider.SceneHandler.CurrentScene is SceneType.Pot or SceneType.PotVisit;

    static bool IsRoomFree(Drive drive) => IsInRoom(drive) && !drive.Provider.LayerHandler.ExistsCurtain() && !HasScreen(drive)
        && FirstReachable("mainMenuTab", "centerButton", "かえる") != null;

    /// <summary>Whether a screen is open that the back key would close.</summary>
    static bool HasScreen(Drive drive) => new[] { LayerType.Back, LayerType.Middle, LayerType.Front, LayerType.System }
        .SelectMany(layer => drive.Provider.LayerHandler.GetLayerCanvasTransform(layer)!.Children)
        .Any(child => child.Running && child.Get<AbstractSubLayer>() is { IgnoreBack: false, IsClosing: false });

    static IEnumerable<PotObject> Furniture() => Camera.Main!.Node.Above<AbstractScene>()!.Node.Below<PotObject>();

    /// <summary>Taps a spot of the piece that no avatar, other piece or button covers; if there is none, after zooming out.</summary>
    static void Touch(Drive drive, PotObject piece)
    {
        const int Spacing = 40;

        if (FreeSpot() == null) drive.Phone.Wheel(-20, null);
        for (var end = Time.Real + Drive.Patience; FreeSpot() == null; drive.Phone.Run(TapPause))
            if (Time.Real > end) throw new InvalidOperationException($"No finger reaches the {piece.ItemType}");

        drive.Phone.Tap(FreeSpot()!.Value);
        drive.Phone.Run(TapPause);

        Vector2? FreeSpot()
        {
            var pieces = Furniture().ToList();
            var avatars = Sight.Of(node => node.Name.StartsWith("Avorin_") || node.Get<PelorinOverhead>() != null);
            return (
                from row in Enumerable.Range(1, Screen.Height / Spacing - 1)
                from column in Enumerable.Range(1, Screen.Width / Spacing - 1)
                let spot = new Vector2(column, row) * Spacing
                where piece.IsHit(Camera.Main!, spot) && PotLayouter.GetHitFrontObject(Camera.Main!, spot, pieces) == piece
                where !avatars.Exists(avatar => avatar.Area.Contains(spot))
                where new Sighting(piece.Node, Rect.Between(spot, spot), Whole: true, InWorld: true).TouchPoint() != null
                orderby Vector2.Distance(spot, new Vector2(Screen.Width, Screen.Height) / 2)
                select (Vector2?)spot).FirstOrDefault();
        }
    }
}
